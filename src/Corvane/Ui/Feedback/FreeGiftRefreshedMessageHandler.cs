using System.Collections;
using Corvane.Backend.Requests;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells when the gift of the day has come.</summary>
public sealed class FreeGiftRefreshedMessageHandler : Component
{
    private static bool s_isTold;

    protected override void OnEnable() => StartRoutine(Look());

    private static IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            bool isThere = !RESTClient.IsOffline && FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift);
            if (isThere && !s_isTold)
            {
                FeedbackMessageDispatcher.GenerateFreeGiftRefreshedFeedbackMessage();
            }
            s_isTold = isThere;
            yield return wait;
        }
    }
}
