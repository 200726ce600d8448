using Corvane.Localisation;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells players why they do not get what they have just pressed.</summary>
public sealed class CannotAffordMessageHandler : Component
{
    protected override void OnEnable() => StoreManager.OnCannotAfford += Tell;

    protected override void OnDisable() => StoreManager.OnCannotAfford -= Tell;

    private static void Tell() => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(Strings.BODY_CURRENCY_CANT_AFFORD), pushMessageToFront: false);
}
