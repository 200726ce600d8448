using System.Globalization;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The card of what is to be raced: course, laps, levels and rules; and beside it all courses. Whoever may, changes them there.</summary>
public sealed class ViewPrivateLobbyRace : Component
{
    private const int FewestLaps = 1;

    private readonly TrackDataView m_track = null!;
    private readonly Transform m_trackContainer = null!;
    private readonly string m_trackEntryTemplate = "track_card";
    private readonly List<TrackDataView> m_trackEntries = [];
    private RaceSetup? m_setup;

    public Bindable<bool> CanChange { get; } = new();

    public Bindable<string> Laps { get; } = new("");

    public Bindable<bool> HasEqualLevels { get; } = new();

    public Bindable<string> Mode { get; } = new("");

    public Bindable<Sprite?> ModeIcon { get; } = new();

    /// <summary>There is another mode to choose.</summary>
    public Bindable<bool> CanChangeMode { get; } = new();

    public Bindable<string> GameplayModifier { get; } = new("");

    /// <summary>The race has a special rule, or can have one.</summary>
    public Bindable<bool> KnowsGameplayModifiers { get; } = new();

    /// <summary>What there is to do by these rules.</summary>
    public Bindable<string> Task { get; } = new("");

    public void Setup(RaceSetup setup)
    {
        Shutdown();
        m_setup = setup;
        setup.Changed += Refresh;
        if (!m_trackEntries.Select(entry => entry.Track).SequenceEqual(setup.Tracks.Select(track => track.TrackType)))
        {
            Populate(setup.Tracks);
        }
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

    /// <summary>Leafs so many courses further; after the last comes the first.</summary>
    public void Action_SelectTrack(int delta)
    {
        TrackDefinition[] tracks = [.. m_setup!.Tracks];
        SelectTrack(tracks[(Array.IndexOf(tracks, m_setup.Track) + delta + tracks.Length) % tracks.Length]);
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

    /// <summary>Turns to the next mode; after the last comes the first.</summary>
    public void Action_UpdateMode()
    {
        if (m_setup is { CanChange: true, Modes: { Length: > 1 } modes } setup)
        {
            setup.Mode = modes[(modes.IndexOf(setup.Mode) + 1) % modes.Length];
        }
    }

    /// <summary>Turns to the next special rule, or with a negative direction to the one before; beyond the last and before the first there is none.</summary>
    public void Action_CycleGameplayModifier(int direction)
    {
        if (m_setup is { CanChange: true, GameplayModifiers: { Length: > 0 } rules } setup && direction != 0)
        {
            int next = rules.IndexOf(setup.GameplayModifier) is var present and >= 0 ? present + Math.Sign(direction) : direction > 0 ? 0 : rules.Length - 1;
            setup.GameplayModifier = rules.ElementAtOrDefault(next);
        }
    }

    private void Populate(IReadOnlyList<TrackDefinition> tracks)
    {
        m_trackEntries.ForEach(entry => Destroy(entry.SceneObject));
        m_trackEntries.Clear();
        SceneObject template = Engine.Resources.Load<SceneObject>(m_trackEntryTemplate)!;
        foreach (TrackDefinition track in tracks)
        {
            TrackDataView entry = Instantiate(template, m_trackContainer).GetComponent<TrackDataView>()!;
            entry.SetUp(track, (_, chosen) => SelectTrack(chosen));
            m_trackEntries.Add(entry);
        }
    }

    private void SelectTrack(TrackDefinition track)
    {
        if (m_setup is { CanChange: true } setup && track != setup.Track)
        {
            setup.Track = track;
        }
        MarkTrack();
    }

    private void ModifyLapCount(int delta)
    {
        if (m_setup is { CanChange: true } setup && setup.Laps + delta is var laps && laps >= FewestLaps && laps <= setup.MostLaps)
        {
            setup.Laps = laps;
        }
    }

    private void Refresh()
    {
        RaceSetup setup = m_setup!;
        m_track.SetUp(setup.Track, null);
        (CanChange.Value, HasEqualLevels.Value) = (setup.CanChange, setup.HasEqualLevels);
        Laps.Value = setup.Laps.ToString(CultureInfo.CurrentCulture);
        (Mode.Value, ModeIcon.Value) = (StringTable.GetString(setup.ModeLabel), Engine.Resources.Load<Sprite>(setup.Mode == RaceMode.Team2P ? "icon_team" : "icon_profile"));
        CanChangeMode.Value = setup.CanChange && setup.Modes.Any(mode => mode != setup.Mode);
        (GameplayModifier.Value, KnowsGameplayModifiers.Value) = (StringTable.GetString(setup.GameplayModifierLabel), setup.GameplayModifier != 0 || setup.GameplayModifiers.Length > 0);
        Task.Value = StringTable.GetString(setup.Task);
        MarkTrack();
    }

    /// <summary>Marks the chosen course among all.</summary>
    private void MarkTrack()
    {
        foreach (TrackDataView entry in m_trackEntries)
        {
            if (entry.Track == m_setup!.Track.TrackType)
            {
                entry.OnSelect();
            }
            else
            {
                entry.OnDeselect();
            }
        }
    }
}
