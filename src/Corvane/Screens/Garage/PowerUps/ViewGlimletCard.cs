using System.Collections;
using Corvane.Backend.Player;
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

    private readonly float m_overspillProgressBarDuration = 0.7f;
    private Routine? m_overspill;

    public Bindable<bool> Unlocked { get; } = new();

    /// <summary>The cards for the next level are there.</summary>
    public Bindable<bool> Upgradable { get; } = new();

    public Bindable<int> GlimletLevel { get; } = new();

    /// <summary>Cards held and needed, or what they allow.</summary>
    public Bindable<string> AmountString { get; } = new("");

    /// <summary>Cards held and needed, also when they suffice.</summary>
    public Bindable<string> CountString { get; } = new("");

    public Bindable<float> NormalisedUpgradeProgress { get; } = new();

    public Bindable<Colour> ProgressColour { get; } = new();

    private GlimletState State => ((ViewGlimletCardParameters)ViewParameters!).GlimletState;

    /// <summary>The cards held, for those needed.</summary>
    private float Progress => State is { IsMaxLevel: false, CardsRequiredForLevel: > 0 and var needed } state ? Maths.Clamp01(state.Glimlet.Amount / (float)needed) : 1;

    /// <summary>The bar, full until now, begins anew for the next level.</summary>
    public void OnLevelUp()
    {
        StopRoutine(m_overspill);
        m_overspill = StartRoutine(Overspill());
    }

    protected override void OnSetup(ViewGlimletCardParameters parameters)
    {
        GlimletState state = parameters.GlimletState;
        (Unlocked.Value, Upgradable.Value) = (state.IsUnlocked, state.IsUpgradable);
        GlimletLevel.Value = parameters.GlimletLevelOverride > 0 ? parameters.GlimletLevelOverride : state.Glimlet.Level;
        CountString.Value = state.IsMaxLevel ? StringTable.GetString(Strings.LABEL_MAX) : $"{state.Glimlet.Amount} / {state.CardsRequiredForLevel}";
        AmountString.Value = state.IsUpgradable ? StringTable.GetString("BUTTON_UPGRADE") : CountString;
        NormalisedUpgradeProgress.Value = Progress;
        ProgressColour.Value = state.IsMaxLevel || state.IsUpgradable ? s_full : s_progress;
    }

    private IEnumerator Overspill()
    {
        float half = m_overspillProgressBarDuration / 2;
        NormalisedUpgradeProgress.Value = 1;
        yield return new WaitForRealSeconds(half);
        yield return CurveSteps.Glide(half, share => NormalisedUpgradeProgress.Value = Progress * share);
    }
}
