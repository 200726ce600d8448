using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// Sets up a practice race in a window that is taller than wide: course, laps and both teams at once, in place of the usual parts. Whether it does is
/// decided as the page opens, so that nothing jumps about while the window changes.
/// </summary>
public sealed class PracticeModePage : GuiPageContent
{
    private readonly RaceSetupView m_raceView = null!;
    private readonly Transform m_trackContainer = null!;
    private readonly string m_trackEntryTemplate = "track_card";
    private readonly ViewCharacterLoadout m_localPlayerTeam = null!;
    private readonly ViewGlimletLoadout m_localPlayerPowerUps = null!;
    private readonly ViewCharacterLoadout m_opponentTeam = null!;
    private readonly ViewGlimletLoadout m_opponentPowerUps = null!;
    private readonly List<TrackDataView> m_trackEntries = [];
    private PracticeRaceSetup m_setup = null!;

    /// <summary>The page is what the player sees.</summary>
    public Bindable<bool> PagePopulated { get; } = new();

    /// <summary>There are rivals to choose: not against the clock.</summary>
    public Bindable<bool> OffersRivals { get; } = new(true);

    /// <summary>What the player's drivers are called.</summary>
    public Bindable<string> TeamTitle { get; } = new("");

    private static PracticeRaceChoice Choice => ProcessManager.GetSystem<PracticeRaceChoice>()!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PagePopulated.Value = parameters is not LobbyFlowParameters && Screen.Height > Screen.Width;
        if (!PagePopulated)
        {
            Choice.TakeUsualTeams();
            return;
        }
        m_setup = new PracticeRaceSetup(Choice);
        m_setup.Changed += ShowTrack;
        m_setup.Changed += ShowTeams;
        m_raceView.Setup(m_setup);
        AtHide(m_raceView.Shutdown);
        if (m_trackEntries.Count == 0)
        {
            SceneObject template = Engine.Resources.Load<SceneObject>(m_trackEntryTemplate)!;
            foreach (TrackDefinition track in TrackManager.OnOffer)
            {
                TrackDataView entry = Instantiate(template, m_trackContainer).GetComponent<TrackDataView>()!;
                entry.SetUp(track, (_, chosen) => OnTrackSelect(chosen));
                m_trackEntries.Add(entry);
            }
        }
        ShowTrack();
        ShowTeams();
    }

    public CharacterLoadout GetCharacterLoadout(bool isOpponent) => isOpponent ? Choice.RivalTeam : Choice.Team;

    public GlimletLoadout GetGlimletLoadout(bool isOpponent) => isOpponent ? Choice.RivalPowerUps : Choice.PowerUps;

    public void SetCharacterLoadout(CharacterLoadout loadout, bool isOpponent)
    {
        (Choice.Team, Choice.RivalTeam) = isOpponent ? (Choice.Team, loadout) : (loadout, Choice.RivalTeam);
        (isOpponent ? m_opponentTeam : m_localPlayerTeam).Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance!.GetCachedCharacterSlots(loadout)) { SoloMode = Choice.Kind.IsTimeTrial });
    }

    public void SetGlimletLoadout(GlimletLoadout loadout, bool isOpponent)
    {
        (Choice.PowerUps, Choice.RivalPowerUps) = isOpponent ? (Choice.PowerUps, loadout) : (loadout, Choice.RivalPowerUps);
        (isOpponent ? m_opponentPowerUps : m_localPlayerPowerUps).Refresh(new ViewGlimletLoadoutParameters(GlimletManager.Instance!.GetCachedGlimletSlots(loadout)) { GlimletLevelOverride = m_setup.EqualLevel });
    }

    /// <summary>Begins the race.</summary>
    public void OnPractice()
    {
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.RaceButton);
        PracticeRace.Start(Choice);
    }

    private void OnTrackSelect(TrackDefinition track)
    {
        if (track != m_setup.Track)
        {
            m_setup.Track = track;
        }
    }

    private void ShowTeams()
    {
        OffersRivals.Value = !Choice.Kind.IsTimeTrial;
        TeamTitle.Value = StringTable.GetString(OffersRivals ? "LABEL_YOUR_TEAM" : "LABEL_YOUR_DRIVER");
        SetCharacterLoadout(Choice.Team, isOpponent: false);
        SetCharacterLoadout(Choice.RivalTeam, isOpponent: true);
        SetGlimletLoadout(Choice.PowerUps, isOpponent: false);
        SetGlimletLoadout(Choice.RivalPowerUps, isOpponent: true);
    }

    private void ShowTrack()
    {
        foreach (TrackDataView entry in m_trackEntries)
        {
            if (entry.Track == m_setup.Track.TrackType)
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
