using System.Globalization;
using Corvane.Localisation;

namespace Corvane.Screens.Lobby;

/// <summary>The card of what is to be raced: course, laps, levels and rules. Whoever may, changes them there.</summary>
public sealed class RaceSetupView : Component
{
    private const int FewestLaps = 1;

    private readonly TrackDataView m_track = null!;
    private RaceSetup? m_setup;

    public Bindable<bool> CanChange { get; } = new();

    public Bindable<string> Laps { get; } = new("");

    public Bindable<bool> HasEqualLevels { get; } = new();

    public Bindable<string> Kind { get; } = new("");

    /// <summary>What there is to do by these rules.</summary>
    public Bindable<string> Task { get; } = new("");

    public Bindable<Sprite?> KindIcon { get; } = new();

    public void Setup(RaceSetup setup)
    {
        Shutdown();
        m_setup = setup;
        setup.Changed += Refresh;
        Refresh();
    }

    public void Shutdown()
    {
        if (m_setup is { } setup)
        {
            m_setup = null;
            setup.Changed -= Refresh;
        }
    }

    public void Action_AddLap() => ModifyLapCount(1);

    public void Action_RemoveLap() => ModifyLapCount(-1);

    public void Action_ToggleRaceBalance()
    {
        if (m_setup is { CanChange: true } setup)
        {
            setup.HasEqualLevels = !setup.HasEqualLevels;
        }
    }

    public void Action_NextKind() => TurnKind(1);

    public void Action_PreviousKind() => TurnKind(-1);

    private void ModifyLapCount(int delta)
    {
        if (m_setup is { CanChange: true } setup && setup.Laps + delta is var laps && laps >= FewestLaps && laps <= setup.MostLaps)
        {
            setup.Laps = laps;
        }
    }

    private void TurnKind(int steps)
    {
        if (m_setup is { CanChange: true } setup)
        {
            setup.TurnKind(steps);
        }
    }

    private void Refresh()
    {
        RaceSetup setup = m_setup!;
        m_track.SetUp(setup.Track, null);
        (CanChange.Value, HasEqualLevels.Value) = (setup.CanChange, setup.HasEqualLevels);
        Laps.Value = setup.Laps.ToString(CultureInfo.CurrentCulture);
        (Kind.Value, Task.Value, KindIcon.Value) = (StringTable.GetString(setup.Kind), StringTable.GetString(setup.Task), Engine.Resources.Load<Sprite>(setup.KindIcon));
    }
}
