using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>
/// A power-up as the player has it: picture, name, rarity, level, and how many of the cards for the next level are there. Each card shows
/// what its template has room for.
/// </summary>
public sealed class ViewGlimletState : ViewBase, IRosterCard<Glimlet>
{
    private static readonly Colour s_progress = Colour.Parse("#16C2CF");
    private static readonly Colour s_full = Colour.Parse("#2BBB68");

    private static readonly Dictionary<GlimletCategory, Colour> s_categoryColours = new()
    {
        [GlimletCategory.Projectile] = Colour.Parse("#FFD8CF"),
        [GlimletCategory.Placeable] = Colour.Parse("#FFE9B0"),
        [GlimletCategory.Boost] = Colour.Parse("#CDF2F4"),
        [GlimletCategory.Shield] = Colour.Parse("#ECD6FF"),
        [GlimletCategory.ScreenEffect] = Colour.Parse("#D6E6FF"),
    };

    private readonly Image? m_background;
    private readonly Image? m_icon;
    private readonly Text? m_name;
    private readonly SceneObject? m_selectedMark;

    public Bindable<string> Description { get; } = new("");

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Sprite?> RarityIcon { get; } = new();

    /// <summary>What lies behind the picture.</summary>
    public Bindable<Colour> PanelColour { get; } = new();

    public Bindable<bool> Unlocked { get; } = new();

    public Bindable<int> GlimletLevel { get; } = new();

    /// <summary>The player has won it and not taken it along yet.</summary>
    public Bindable<bool> IsNew { get; } = new();

    /// <summary>The cards for the next level are there.</summary>
    public Bindable<bool> Upgradable { get; } = new();

    /// <summary>Cards held and needed, or what they allow.</summary>
    public Bindable<string> AmountText { get; } = new("");

    public Bindable<float> NormalisedUpgradeProgress { get; } = new();

    public Bindable<Colour> ProgressColour { get; } = new();

    public Glimlet Glimlet => ((ViewGlimletDefinitionParameters)ViewParameters!).Glimlet;

    public Glimlet Item => Glimlet;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as one of those that are taken along.</summary>
    public void SetSelected(bool selected) => m_selectedMark.OrNull()?.SetActive(selected);

    protected override void OnSetup(ViewParameters? viewParams)
    {
        GlimletDefinition definition = GlimletDefinition.Get(Glimlet)!;
        if (m_background != null)
        {
            m_background.Colour = s_categoryColours[definition.Category];
        }
        if (m_icon != null)
        {
            m_icon.Sprite = GlimletManager.GetRaceSpriteFor(Glimlet);
        }
        if (m_name != null)
        {
            m_name.Content = definition.Name;
        }
        RarityDefinition? rarity = RarityDefinition.Get(definition.Rarity);
        Description.Value = definition.Description;
        (RarityName.Value, RarityIcon.Value, PanelColour.Value) = (rarity?.Name ?? "", rarity?.FrameSprite, rarity?.PanelColor ?? Colour.White);
        ShowState(GlimletManager.GetGlimletState(Glimlet));
    }

    private void ShowState(GlimletState state)
    {
        (int held, int needed) = (state.Glimlet.Amount, state.CardsRequiredForLevel);
        (Unlocked.Value, GlimletLevel.Value, IsNew.Value, Upgradable.Value) = (state.IsUnlocked, state.Glimlet.Level, state is { IsUnlocked: true, UseCount: 0 } && !RESTClient.IsOffline && !GlimletManager.Instance!.IsGlimletInCachedLoadout(Glimlet, GlimletManager.PlayerLoadout), state.IsUpgradable);
        AmountText.Value = state.IsMaxLevel ? StringTable.GetString(Strings.LABEL_MAX) : state.IsUpgradable ? StringTable.GetString("BUTTON_UPGRADE") : $"{held} / {needed}";
        NormalisedUpgradeProgress.Value = state.IsMaxLevel || needed == 0 ? 1 : Maths.Clamp01(held / (float)needed);
        ProgressColour.Value = state.IsMaxLevel || state.IsUpgradable ? s_full : s_progress;
    }
}
