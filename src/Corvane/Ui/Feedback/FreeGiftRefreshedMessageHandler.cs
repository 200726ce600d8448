using System.Collections;
using Corvane.Meta.Economy;

namespace Corvane.Ui.Feedback;

/// <summary>Tells when the gift of the day has come.</summary>
public sealed class FreeGiftRefreshedMessageHandler : Component
{
    protected override void OnEnable() => StartRoutine(Look());

    private static IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            if (FreeGiftManager.Instance.OrNull()?.TakeGiftRefreshedNotice() == true)
            {
                FeedbackMessageDispatcher.GenerateFreeGiftRefreshedFeedbackMessage();
            }
            yield return wait;
        }
    }
}
