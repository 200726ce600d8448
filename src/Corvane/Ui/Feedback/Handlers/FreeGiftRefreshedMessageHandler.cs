using Corvane.Meta;
using Corvane.Meta.Economy;

namespace Corvane.Ui.Feedback;

/// <summary>Tells when the gift of the day has come.</summary>
public sealed class FreeGiftRefreshedMessageHandler : Component
{
    protected override void OnEnable() => TimerManager.OnIntervalOneSecondEvent += Look;

    protected override void OnDisable() => TimerManager.OnIntervalOneSecondEvent -= Look;

    private static void Look()
    {
        if (FreeGiftManager.Instance.OrNull()?.TakeGiftRefreshedNotice() == true)
        {
            FeedbackMessageDispatcher.GenerateFreeGiftRefreshedFeedbackMessage();
        }
    }
}
