using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How far a player has come with a power-up: its level, and how many of the cards for the next one are there.</summary>
public sealed class ViewGlimletCard : ViewBase<ViewGlimletCardParameters>
{
    private static readonly Colour s_progress = Colour.Parse("#16C2CF");
    private static readonly Colour s_full = Colour.Parse("#2BBB68");
    private static readonly Colour s_upgradablePanel = Colour.Parse("#B5EBCB");
    private static readonly Colour s_maxedPanel = Colour.Parse("#FFC928");
    private static readonly Colour s_lockedPanel = Colour.Parse("#B9D3DB");

    private readonly float m_overspillProgressBarDuration = 0.7f;
    private Routine? m_overspill;
    private float? m_cachedProgress;

    public Bindable<bool> Unlocked { get; } = new();

    /// <summary>The cards for the next level are there.</summary>
    public Bindable<bool> Upgradable { get; } = new();

    public Bindable<int> GlimletLevel { get; } = new();

    /// <summary>Cards held and needed, also when they suffice.</summary>
    public Bindable<string> AmountString { get; } = new("");

    public Bindable<float> NormalisedUpgradeProgress { get; } = new();

    public Bindable<Colour> ProgressColour { get; } = new();

    /// <summary>What lies behind the picture: green while the next level can be had, gold at the highest one, one colour for all that are locked, and else that of the rarity.</summary>
    public Bindable<Colour> PanelColorForRarity { get; } = new(Colour.White);

    /// <summary>The colour of the name.</summary>
    public Bindable<Colour> TitleColorForRarity { get; } = new();

    private GlimletState State => ((ViewGlimletCardParameters)ViewParameters!).GlimletState;

    /// <summary>The cards held, for those needed.</summary>
    private float Progress => State is { IsMaxLevel: false, CardsRequiredForLevel: > 0 and var needed } state ? Maths.Clamp01(state.Glimlet.Amount / (float)needed) : 1;

    /// <summary>Tells from where the bar comes at the next <see cref="OnLevelUp"/>; without this it was full.</summary>
    public void SetCachedAmount(int amount, int upgradeCost) => m_cachedProgress = upgradeCost > 0 ? Maths.Clamp01(amount / (float)upgradeCost) : 1;

    /// <summary>The bar runs up to the cards that are there now; where a level has used them up, it begins anew.</summary>
    public void OnLevelUp()
    {
        StopRoutine(m_overspill);
        m_overspill = StartRoutine(m_cachedProgress is { } from && from <= Progress ? Fill(from, m_overspillProgressBarDuration) : Overspill());
        m_cachedProgress = null;
    }

    protected override void OnSetup(ViewGlimletCardParameters parameters)
    {
        StopRoutine(m_overspill);
        GlimletState state = parameters.GlimletState;
        (Unlocked.Value, Upgradable.Value) = (state.IsUnlocked, state.IsUpgradable);
        GlimletLevel.Value = parameters.GlimletLevelOverride > 0 ? parameters.GlimletLevelOverride : state.Glimlet.Level;
        AmountString.Value = state.IsMaxLevel ? StringTable.GetString(Strings.LABEL_MAX) : $"{state.Glimlet.Amount} / {state.CardsRequiredForLevel}";
        NormalisedUpgradeProgress.Value = Progress;
        ProgressColour.Value = state.IsMaxLevel || state.IsUpgradable ? s_full : s_progress;
        RarityDefinition? rarity = RarityDefinition.Get(state.GlimletDefinition!.Rarity);
        Colour ofRarity = rarity?.PanelColor ?? Colour.White;
        TitleColorForRarity.Value = rarity?.TitleColor ?? Colour.Black;
        PanelColorForRarity.Value = parameters.IsRivals ? ofRarity : state.IsMaxLevel ? s_maxedPanel : !state.IsUnlocked ? s_lockedPanel : state.IsUpgradable ? s_upgradablePanel : ofRarity;
    }

    private IEnumerator Overspill()
    {
        float half = m_overspillProgressBarDuration / 2;
        NormalisedUpgradeProgress.Value = 1;
        yield return new WaitForRealSeconds(half);
        yield return Fill(0, half);
    }

    private IEnumerator Fill(float from, float seconds) => CurveSteps.Glide(seconds, share => NormalisedUpgradeProgress.Value = float.Lerp(from, Progress, share));
}
