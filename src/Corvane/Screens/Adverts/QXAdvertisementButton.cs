using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Adverts;
using Corvane.Meta.Economy;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Adverts;

/// <summary>
/// Gives something for watching an advert. Where there is none to watch, as on a desktop, it sells the same for the price that the game's data name, and
/// offers nothing without a price.
/// </summary>
public sealed class QXAdvertisementButton : QXButton
{
    private readonly AdvertTypes m_advertTypeToShow = AdvertTypes.ChestDoubler;

    /// <summary>Comes with what the player has got.</summary>
    public Action<ContentReceived>? OnRewarded { get; set; }

    public Bindable<string> Cost { get; } = new("");

    public Bindable<Sprite?> CostIcon { get; } = new();

    /// <summary>There is an advert, or a price in its place.</summary>
    public bool IsOffered => AdvertAvailable || AdvertManager.AdvertUnavailableFallbackCost is { Amount: > 0 };

    private bool AdvertAvailable => ProcessManager.GetSystemSafe<AdvertManager>()?.CanShowAdvert(m_advertTypeToShow) == true;

    public override bool Press()
    {
        if (!base.Press())
        {
            return false;
        }
        Interactable = false;
        if (AdvertAvailable)
        {
            ProcessManager.GetSystem<AdvertManager>()!.ShowAdvert(m_advertTypeToShow, isSeen => Finish(null, isSeen));
        }
        else
        {
            StoreManager.AttemptTransaction(AdvertManager.AdvertUnavailableFallbackCost, () => AdvertManager.PurchaseFallbackBundle(content => Finish(content, content is not null)));
            Interactable |= !StoreManager.IsPurchasing;
        }
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Interactable = true;
        ResourceAmount? cost = AdvertAvailable ? null : AdvertManager.AdvertUnavailableFallbackCost;
        (Cost.Value, CostIcon.Value) = (cost?.AmountString ?? "", cost is null ? null : ResourceDefinition.Get(cost.Type)?.ThumbImageSprite);
    }

    private void Finish(ContentReceived? content, bool hasWorked)
    {
        if (this == null)
        {
            return;
        }
        Interactable = true;
        if (content is not null)
        {
            OnRewarded?.Invoke(content);
        }
        else if (!hasWorked)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("BODY_STORE_FAILED"), pushMessageToFront: true);
        }
    }
}
