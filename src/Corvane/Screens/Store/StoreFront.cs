using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Screens.Garage;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>Shows the chosen offer at large: a box with what is certainly in it, a power-up as far as it has come, a look on the player's own banner, parts on the kart.</summary>
public sealed class StoreFront : Component
{
    /// <summary>Whoever walks along the shelf does not want a kart for each step.</summary>
    private const float SecondsBeforeKart = 0.25f;

    private static readonly (Colour Ground, Colour Rays) s_usual = (Colour.Parse("#12606B"), Colour.Parse("#16C2CF"));

    /// <summary>Boxes stand before their own colour.</summary>
    private static readonly Dictionary<ChestCategory, (Colour Ground, Colour Rays)> s_boxColours = new()
    {
        [ChestCategory.Gold] = (Colour.Parse("#9C6A12"), Colour.Parse("#FFC928")),
        [ChestCategory.Platinum] = (Colour.Parse("#3E6F7C"), Colour.Parse("#A9D6E2")),
        [ChestCategory.Emerald] = (Colour.Parse("#1D7F6A"), Colour.Parse("#2BBB68")),
    };

    private static readonly (GachaCardType Type, string Sign)[] s_stats =
        [(GachaCardType.CharacterSpeed, "stat_speed"), (GachaCardType.CharacterPower, "stat_power"), (GachaCardType.CharacterTechnique, "stat_technique")];

    private readonly ViewGlimletState m_glimletView = null!;
    private readonly ViewGlimletCard m_glimletCard = null!;
    private readonly ViewPlayerProfile m_banner = null!;
    private readonly ViewDriverPreview m_driverPreview = null!;
    private readonly ChestTypeDefinitionView m_boxView = null!;
    private readonly StoreFrontLine[] m_lines = [];
    private Routine? m_kart;

    /// <summary>The power-up that is seen, with the cards that it has and needs; none while something else is.</summary>
    private (Glimlet PowerUp, int Cards, int Needed) m_shown;

    private enum Kind { Picture, Box, PowerUp, Look, Kart }

    public Bindable<string> OfferName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    public Bindable<Sprite?> Picture { get; } = new();

    public Bindable<Colour> Ground { get; } = new(s_usual.Ground);

    public Bindable<Colour> Rays { get; } = new(s_usual.Rays);

    /// <summary>A single picture tells what it is; a look and a kart are shown alive.</summary>
    public Bindable<bool> HasPicture { get; } = new();

    public Bindable<bool> IsPowerUp { get; } = new();

    public Bindable<bool> IsLook { get; } = new();

    public Bindable<bool> IsKart { get; } = new();

    public Bindable<bool> IsBox { get; } = new();

    /// <summary>How much of it one gets, as on the shelf.</summary>
    public Bindable<string> Amount { get; } = new("");

    public Bindable<bool> HasAmount { get; } = new();

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>The player's banner with the look that an offer sells.</summary>
    public static ProfileLoadoutState Dress(StoreBundleDefinition offer)
    {
        var banner = new ProfileLoadoutState(Player.ProfileLoadout.ToRecord());
        (banner.Frame, banner.Pattern) = offer.ProfileItemType == ProfileItemType.ProfileFrame ? (offer.ProfileItem, banner.Pattern) : (banner.Frame, offer.ProfileItem);
        return banner;
    }

    public void Show(StoreBundleDefinitionView card)
    {
        StoreBundleDefinition offer = card.Definition!;
        Kind kind = offer.HasGlimletData ? Kind.PowerUp : offer.HasProfileItemData ? Kind.Look : offer.HasCarPartData ? Kind.Kart : offer.Chest != 0 ? Kind.Box : Kind.Picture;
        (OfferName.Value, Description.Value, Picture.Value) = (offer.Name, StringTable.GetString(offer.PromoStringID), offer.ClosedContainerSprite);
        if (card is { HasLimit.Value: true, IsOwned.Value: true })
        {
            Description.Value = StringTable.GetString(Strings.LABEL_STORE_PURCHASE_LIMIT_REACHED);
        }
        // what goes and comes again is seen to come
        (HasPicture.Value, IsLook.Value) = (false, false);
        (HasPicture.Value, IsPowerUp.Value, IsLook.Value, IsKart.Value) = (kind is Kind.Picture or Kind.Box or Kind.PowerUp, kind == Kind.PowerUp, kind == Kind.Look, kind == Kind.Kart);
        (Ground.Value, Rays.Value) = s_usual;
        (IsBox.Value, HasAmount.Value, Amount.Value) = (kind == Kind.Box, card.HasAmount, card.Amount);
        m_shown = IsPowerUp ? m_shown : default;
        StopRoutine(m_kart);
        m_driverPreview.Shutdown();
        switch (kind)
        {
            case Kind.Box:
                ShowBox(ChestDefinitions.GetChestTypeDefinition(offer.Chest)!);
                break;
            case Kind.PowerUp:
                ShowRarity(GlimletDefinition.Get(offer.Glimlet)?.Rarity ?? 0);
                ShowPowerUp(offer.Glimlet);
                break;
            case Kind.Picture:
                ShowRarity(offer.DrawnPart);
                break;
            case Kind.Look:
                m_banner.Refresh(new ViewPlayerProfileParameters(Player.PlayerName, Player.SelectedCharacter, Dress(offer)));
                break;
            case Kind.Kart:
                ShowParts([.. offer.StoreBundleContent.Select(content => CarPartDefinition.Get((CarPart)content!.Item)).OfType<CarPartDefinition>()]);
                break;
        }
    }

    protected override void OnDisable()
    {
        m_driverPreview.Shutdown();
        m_shown = default;
    }

    /// <summary>What a part is best for, and its name, unless the player has it already.</summary>
    private static (Sprite? Sign, string Text) Describe(CarPartDefinition part)
    {
        var best = s_stats.Select(stat => (stat.Sign, Gain: part.GetDisplayedStatValues(stat.Type))).MaxBy(stat => stat.Gain.First + stat.Gain.Second);
        return (Engine.Resources.Load<Sprite>(best.Sign), Player.GetCarPartState(part.CarPart).IsLocked ? part.Name : StringTable.GetString("LABEL_STORE_OWNED"));
    }

    private void ShowRarity(Rarities rarity)
    {
        if (RarityDefinition.Get(rarity) is { } colours)
        {
            (Ground.Value, Rays.Value) = (colours.BackgroundGradientEnd, colours.BackgroundGradientStart);
        }
    }

    private void ShowBox(ChestTypeDefinition box)
    {
        (Ground.Value, Rays.Value) = s_boxColours.GetValueOrDefault(box.Category, s_usual);
        m_boxView.SetUp(box.Type, showOpenVisuals: false);
    }

    /// <summary>Cards that come while the power-up is seen run into its bar.</summary>
    private void ShowPowerUp(Glimlet powerUp)
    {
        GlimletState state = GlimletManager.GetGlimletState(powerUp);
        (var before, m_shown) = (m_shown, (powerUp, state.Glimlet.Amount, state.CardsRequiredForLevel));
        if (before == m_shown)
        {
            return;
        }
        m_glimletView.Refresh(new ViewGlimletDefinitionParameters(powerUp));
        if (before.PowerUp == powerUp)
        {
            m_glimletCard.SetCachedAmount(before.Cards, before.Needed);
            m_glimletCard.OnLevelUp();
        }
    }

    private void ShowParts(IReadOnlyList<CarPartDefinition> parts)
    {
        Characters driver = parts[0].Character;
        CharacterDefinition definition = CharacterDefinition.Get(driver)!;
        OfferName.Value = definition.Name;
        if (CharactersManager.GetCharacterState(driver).IsLocked)
        {
            Description.Value = definition.LockedDescription;               // nobody races with the parts before that
        }
        for (int i = 0; i < m_lines.Length; i++)
        {
            (Sprite? sign, string text) = i < parts.Count ? Describe(parts[i]) : (null, "");
            m_lines[i].Show(sign, text);
        }
        m_kart = StartRoutine(ShowKart(driver, parts));
    }

    private IEnumerator ShowKart(Characters driver, IReadOnlyList<CarPartDefinition> parts)
    {
        yield return new WaitForRealSeconds(SecondsBeforeKart);
        var worn = new Dictionary<CarPartType, CarPart>(CarPartsManager.CompleteCarParts(driver, CharactersManager.GetCharacterState(driver).CarParts));
        foreach (CarPartDefinition part in parts)
        {
            worn[part.CarPartType] = part.CarPart;
        }
        m_driverPreview.Refresh(new ViewDriverPreviewParameters(driver) { CarPartsOverride = worn, HighlightPartsOnReady = [.. parts.Select(part => part.CarPart)] });
    }
}
