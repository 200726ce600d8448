using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Screens.Chests;
using Corvane.Ui.Feedback;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>Shows an offer, and buys it.</summary>
public sealed class StoreBundleDefinitionView : Component
{
    private PlayerEventState? m_eventEnrolment;

    public Bindable<string> BundleName { get; } = new("");

    public Bindable<Sprite?> BundleIcon { get; } = new();

    /// <summary>The server has not answered yet.</summary>
    public Bindable<bool> Purchasing { get; } = new();

    public StoreBundleDefinition? Definition { get; private set; }

    /// <summary>The event that makes the offer is over.</summary>
    public bool HasExpired => m_eventEnrolment?.End <= ServerTime.CurrentTime;

    /// <param name="bundle">What is on offer.</param>
    /// <param name="eventEnrolment">The player's part in the event that offers it, if any.</param>
    public void SetUp(StoreBundles bundle, PlayerEventState? eventEnrolment)
    {
        (Definition, m_eventEnrolment) = (StoreBundleDefinition.Get(bundle), eventEnrolment);
        (BundleName.Value, BundleIcon.Value, Purchasing.Value) = (Definition?.Name ?? "", Definition?.ClosedContainerSprite, false);
    }

    /// <summary>Buys so many of it, unless the player cannot pay. Boxes open at once.</summary>
    /// <param name="quantity">How many.</param>
    /// <param name="onPurchased">Comes once the player has what it paid for.</param>
    public void PurchaseBundle(int quantity, Action? onPurchased = null)
    {
        if (Definition is not { } bundle || Purchasing)
        {
            return;
        }
        if (bundle.IsIAP)
        {
            StoreManager.PurchaseIAPBundle(bundle);
            return;
        }
        StoreManager.AttemptTransaction(StoreManager.GetResourceAmountCost(bundle), () =>
        {
            Purchasing.Value = true;
            StoreManager.PurchaseStoreBundle(bundle.StoreBundleID, content =>
            {
                Purchasing.Value = false;
                if (content is null)
                {
                    FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(Strings.TITLE_ERROR_GENERIC), pushMessageToFront: false);
                    return;
                }
                onPurchased?.Invoke();
                if (bundle.Chest != 0)
                {
                    BundleOpeningPage.Show(show => show(content));
                }
            }, quantity, m_eventEnrolment?.EventId);
        });
    }
}
