using System.Collections;
using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Profile;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Profile;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>Shows an offer with its price, and buys it.</summary>
public sealed class StoreBundleDefinitionView : Component
{
    private static readonly Colour s_ground = Colour.Parse("#0C2C36");
    private static readonly Colour s_price = Colour.Parse("#0C2C36");
    private static readonly Colour s_tooDear = Colour.Parse("#C4213B");
    private static readonly Colour s_plain = Colour.Parse("#DBE4E7");

    private readonly ViewBannerPattern m_pattern = null!;
    private PlayerEventState? m_eventEnrolment;

    public Bindable<string> BundleName { get; } = new("");

    public Bindable<Sprite?> BundleIcon { get; } = new();

    /// <summary>What lies behind the picture.</summary>
    public Bindable<Colour> PanelColour { get; } = new(s_plain);

    /// <summary>Frames have the colour of the player's banner.</summary>
    public Bindable<Colour> IconColour { get; } = new(Colour.White);

    /// <summary>Patterns have a view of their own.</summary>
    public Bindable<bool> IsPattern { get; } = new();

    /// <summary>How many of it one gets; empty for a single thing.</summary>
    public Bindable<string> Amount { get; } = new("");

    public Bindable<bool> HasAmount { get; } = new();

    public Bindable<string> Price { get; } = new("");

    public Bindable<Sprite?> PriceIcon { get; } = new();

    /// <summary>Red for what the player cannot pay.</summary>
    public Bindable<Colour> PriceColour { get; } = new(s_price);

    /// <summary>The player could use nothing more of it, or has had as much of it as an event allows.</summary>
    public Bindable<bool> IsOwned { get; } = new();

    /// <summary>An event allows only so many of it.</summary>
    public Bindable<bool> HasLimit { get; } = new();

    /// <summary>How many were bought of those.</summary>
    public Bindable<string> BoughtOfLimit { get; } = new("");

    /// <summary>It is for the kart of a driver whom the player has yet to win.</summary>
    public Bindable<bool> ContainsLockedCharacter { get; } = new();

    /// <summary>The offer is the one that the page shows at large.</summary>
    public Bindable<bool> IsChosen { get; } = new();

    /// <summary>The server has not answered yet.</summary>
    public Bindable<bool> Purchasing { get; } = new();

    /// <summary>The view shows another offer.</summary>
    public FastAction? OnStoreBundleSetupComplete { get; set; }

    public StoreBundleDefinition? Definition { get; private set; }

    public PlayerEventState? EventEnrolment => m_eventEnrolment;

    /// <summary>The event that makes the offer is over.</summary>
    public bool HasExpired => m_eventEnrolment?.End <= ServerTime.CurrentTime;

    public QXButton Button => GetComponent<QXButton>()!;

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <param name="bundle">What is on offer.</param>
    /// <param name="eventEnrolment">The player's part in the event that offers it, if any.</param>
    public void SetUp(StoreBundles bundle, PlayerEventState? eventEnrolment)
    {
        (Definition, m_eventEnrolment) = (StoreBundleDefinition.Get(bundle), eventEnrolment);
        (BundleName.Value, BundleIcon.Value, Purchasing.Value) = (Definition?.Name ?? "", Definition?.ClosedContainerSprite, false);
        if (Definition is { } offer)
        {
            ShowContents(offer);
            Refresh();
        }
        OnStoreBundleSetupComplete.Invoke();
    }

    /// <summary>Shows again what the player's purchases and earnings change.</summary>
    public void Refresh()
    {
        StoreBundleDefinition offer = Definition!;
        ResourceAmount cost = StoreManager.GetResourceAmountCost(offer);
        PriceIcon.Value = ResourceDefinition.Get(cost.Type)?.ThumbImageSprite;
        Price.Value = offer.IsIAP ? "" : cost.Amount.ToString("n0", CultureInfo.CurrentCulture);
        PriceColour.Value = offer.IsIAP || ResourceManager.CanAfford(cost) ? s_price : s_tooDear;
        int bought = offer.PurchaseLimit > 0 ? m_eventEnrolment?.Purchases.FirstOrDefault(one => one.StoreBundleId == offer.StoreBundleID)?.PurchaseCount ?? 0 : 0;
        (HasLimit.Value, BoughtOfLimit.Value) = (offer.PurchaseLimit > 0, StringTable.GetString(Strings.LABEL_X_OF_Y, bought, offer.PurchaseLimit));
        IsOwned.Value = (offer.PurchaseLimit > 0 && bought >= offer.PurchaseLimit) || StoreManager.HasAll(offer);
    }

    /// <summary>Buys so many of it, unless the player cannot pay or another purchase is still under way. Boxes open at once.</summary>
    /// <param name="quantity">How many.</param>
    /// <param name="onPurchased">Comes once the player has what it paid for.</param>
    public void PurchaseBundle(int quantity, Action? onPurchased = null)
    {
        if (Definition is not { } bundle || Purchasing || StoreManager.IsPurchasing)
        {
            return;
        }
        if (bundle.IsIAP)
        {
            Say("BODY_STORE_NOT_HERE");
            StoreManager.PurchaseIAPBundle(bundle);
            return;
        }
        Refresh();
        if (IsOwned)
        {
            Say("LABEL_STORE_PURCHASE_LIMIT_REACHED");
            return;
        }
        ResourceAmount price = StoreManager.GetResourceAmountCost(bundle);
        StoreManager.AttemptTransaction(new ResourceAmount(price.Type, price.Amount * quantity), () =>
        {
            Purchasing.Value = true;
            UnseenContent.Instance!.Expect();
            StoreManager.PurchaseStoreBundle(bundle.StoreBundleID, content =>
            {
                Purchasing.Value = false;
                UnseenContent.Instance.OrNull()?.Take(content);
                if (content is null)
                {
                    Say("BODY_STORE_FAILED");
                    return;
                }
                onPurchased?.Invoke();
                PutOn(bundle);
                if (bundle.Chest != 0 || content.GatchaCardDeltas.Any(card => card.GatchaCardType == GachaCardType.CarPart))
                {
                    RoutineUtils.RunRoutine(Unpack(content));
                }
                else
                {
                    UnseenContent.Instance.OrNull()?.Forget();
                    foreach (GatchaCardDelta card in content.GatchaCardDeltas.Where(card => card.GatchaCardType == GachaCardType.Glimlet))
                    {
                        Raise((Glimlet)card.Target);
                    }
                }
            }, quantity, m_eventEnrolment?.EventId);
        });
    }

    private static void Say(string text) => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(text), pushMessageToFront: true);

    /// <summary>Brings a power-up as far as its cards suffice, if that costs nothing.</summary>
    private static void Raise(Glimlet powerUp)
    {
        if (GlimletManager.CanRiseAtOnce(powerUp))
        {
            GlimletManager.Instance!.UpgradeGlimlet(powerUp, new ResourceAmount(Tarvo.Enums.Resources.SoftCurrencyA, 0), isRaised =>
            {
                if (isRaised)
                {
                    Raise(powerUp);
                }
            });
        }
    }

    /// <summary>An answer may come so late that the player is in a race by then.</summary>
    private static IEnumerator Unpack(ContentReceived content)
    {
        while (GameFlow.Instance is { RaceFlowInProgress: true })
        {
            do
            {
                yield return null;
            }
            while (MenuSystem.Instance.OrNull()?.CurrentPage.OrNull() is not { IsUsable: true });
        }
        BundleOpeningPage.Show(show => show(content));
    }

    /// <summary>Whoever buys a frame or a pattern wants to be seen with it.</summary>
    private static void PutOn(StoreBundleDefinition bundle)
    {
        if (bundle.HasProfileItemData)
        {
            PlayerProfileManager.SetSelectedProfileItems(StoreFront.Dress(bundle));
        }
    }

    private void ShowContents(StoreBundleDefinition offer)
    {
        (PanelColour.Value, IconColour.Value, int amount) = (s_plain, Colour.White, 0);
        ContainsLockedCharacter.Value = offer.HasCarPartData && CarPartDefinition.Get(offer.CarPart) is { } first && CharactersManager.GetCharacterState(first.Character).IsLocked;
        IsPattern.Value = offer is { HasProfileItemData: true, ProfileItemType: ProfileItemType.ProfilePattern };
        if (offer.HasProfileItemData)
        {
            (PanelColour.Value, IconColour.Value) = (s_ground, ProfileColourDefinition.ColourOf(Player.ProfileLoadout.FrameColour));
        }
        if (IsPattern)
        {
            m_pattern.Show(offer.ProfileItem, Player.ProfileLoadout);
        }
        if (offer.HasGlimletData && GlimletDefinition.Get(offer.Glimlet) is { } powerUp)
        {
            PanelColour.Value = RarityDefinition.Get(powerUp.Rarity)?.PanelColor ?? s_plain;
        }
        if (offer.DrawnPart != 0)
        {
            (PanelColour.Value, IconColour.Value) = (RarityDefinition.Get(offer.DrawnPart)?.PanelColor ?? s_plain, s_ground);
        }
        if (offer.HasCarPartData && CarPartDefinition.Get(offer.CarPart) is { } part)
        {
            (BundleName.Value, BundleIcon.Value) = (CharacterDefinition.Get(part.Character)?.Name ?? "", DriverPortraits.Get(part.Character));
            PanelColour.Value = RarityDefinition.Get(part.Rarity)?.PanelColor ?? s_plain;
            amount = offer.StoreBundleContent.Count(content => !Player.IsBundlePurchased(content!));
        }
        else if (offer.StoreBundleContent is [{ Category: StoreBundleCategory.Glimlet or StoreBundleCategory.Resource } content])
        {
            amount = content.Quantity;
        }
        (HasAmount.Value, Amount.Value) = (amount > (offer.HasCarPartData ? 0 : 1), StringTable.GetString(Strings.NUMBER_QUANTITY, amount.ToString("n0", CultureInfo.CurrentCulture)));
    }
}
