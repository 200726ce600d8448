using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// What only practice has on the page of <see cref="LobbyFlow"/>: rivals to choose, both teams at a glance, and a race that begins at once. A window that is
/// taller than wide shows the league's courses, laps and both teams together, in place of the usual parts, and has the player race against their own first team
/// until they choose another one. Whether it does is decided as the page opens, so that nothing jumps about while the window changes.
/// </summary>
public sealed class PracticeModePage : GuiPageContent
{
    private readonly ViewPrivateLobbyRace m_raceView = null!;
    private readonly TeamSetup m_rivalLoadoutSetupView = null!;

    /// <summary>Each team stands on the last tab, and once more where all is shown together.</summary>
    private readonly ViewCharacterLoadout[] m_localPlayerTeam = [];
    private readonly ViewGlimletLoadout[] m_localPlayerPowerUps = [];
    private readonly ViewCharacterLoadout[] m_opponentTeam = [];
    private readonly ViewGlimletLoadout[] m_opponentPowerUps = [];
    private readonly LocalisedUIString m_nextLabel = null!;
    private readonly SceneObject m_raceNow = null!;

    /// <summary>Null while the page is a room's.</summary>
    private PracticeRaceSetup? m_setup;

    /// <summary>All is shown together.</summary>
    public Bindable<bool> PagePopulated { get; } = new();

    private static PracticeRaceChoice Choice => ProcessManager.GetSystem<PracticeRaceChoice>()!;

    /// <summary>The courses of the player's league, or all while it has none.</summary>
    private static IReadOnlyList<TrackDefinition> LeagueTracks => TiersManager.CurrentTierDefinition?.TracksInRotation is { Length: > 0 } tracks
        ? [.. tracks.Select(TrackManager.GetDefinition).OfType<TrackDefinition>()]
        : [.. TrackManager.OnOffer];

    /// <summary>Which of the two places of a team is seen.</summary>
    private int Place => PagePopulated ? 1 : 0;

    /// <summary>Offers a race against computer drivers until the page is hidden.</summary>
    public RaceSetup SetUp()
    {
        PagePopulated.Value = Screen.Height > Screen.Width;
        m_setup = new PracticeRaceSetup(Choice, PagePopulated ? LeagueTracks : [.. TrackManager.OnOffer]);
        AtHide(() => (m_setup, PagePopulated.Value) = (null, false));
        if (QXSelectableController.Instance.OrNull() is { } selection)
        {
            selection.OnSelect += GoOn;
            AtHide(() => selection.OnSelect -= GoOn);
        }
        if (PagePopulated)
        {
            Choice.Track = m_setup.Tracks.Contains(Choice.Track) ? Choice.Track : m_setup.Tracks[0];
            (Choice.RivalTeam, Choice.RivalPowerUps) = (CharacterLoadout.Loadout1, GlimletLoadout.Loadout1);
            m_raceView.Setup(m_setup);
            AtHide(m_raceView.Shutdown);
        }
        else
        {
            Choice.TakeUsualTeams();
            m_rivalLoadoutSetupView.Setup(CharactersManager.PracticeRivalLoadout);
        }
        m_setup.Changed += ShowTeams;
        ShowTeams();
        return m_setup;
    }

    public CharacterLoadout GetCharacterLoadout(bool isOpponent) => isOpponent ? Choice.RivalTeam : Choice.Team;

    public GlimletLoadout GetGlimletLoadout(bool isOpponent) => isOpponent ? Choice.RivalPowerUps : Choice.PowerUps;

    public void SetCharacterLoadout(CharacterLoadout loadout, bool isOpponent)
    {
        (Choice.Team, Choice.RivalTeam) = isOpponent ? (Choice.Team, loadout) : (loadout, Choice.RivalTeam);
        (isOpponent ? m_opponentTeam : m_localPlayerTeam)[Place].Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance!.GetCachedCharacterSlots(loadout)));
    }

    public void SetGlimletLoadout(GlimletLoadout loadout, bool isOpponent)
    {
        (Choice.PowerUps, Choice.RivalPowerUps) = isOpponent ? (Choice.PowerUps, loadout) : (loadout, Choice.RivalPowerUps);
        (isOpponent ? m_opponentPowerUps : m_localPlayerPowerUps)[Place].Refresh(new ViewGlimletLoadoutParameters(GlimletManager.Instance!.GetCachedGlimletSlots(loadout)) { GlimletLevelOverride = m_setup!.EqualLevel });
    }

    /// <summary>Begins the race.</summary>
    public void OnPractice()
    {
        FirstRunFlow.EndWayToPractice();
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.RaceButton);
        PracticeRace.Start(Choice);
    }

    /// <summary>The last tab leads into the race, and shows who takes part.</summary>
    private void OnTabSelected(int index)
    {
        if (index != (int)LobbyFlow.TabTitle.Track)
        {
            FirstRunFlow.EndWayToPractice();
        }
        bool isLast = index == (int)LobbyFlow.TabTitle.Overview;
        m_raceNow.SetActive(!isLast);
        m_nextLabel.Identifier = StringTable.GetStringID(isLast ? "BUTTON_START_RACE" : "BUTTON_NEXT");
        if (isLast && m_setup is not null)
        {
            ShowTeams();
        }
    }

    private void GoOn(Selectable control)
    {
        if (!ReferenceEquals(control, FirstSelected))
        {
            FirstRunFlow.EndWayToPractice();
        }
    }

    private void ShowTeams()
    {
        SetCharacterLoadout(Choice.Team, isOpponent: false);
        SetCharacterLoadout(Choice.RivalTeam, isOpponent: true);
        SetGlimletLoadout(Choice.PowerUps, isOpponent: false);
        SetGlimletLoadout(Choice.RivalPowerUps, isOpponent: true);
    }
}
