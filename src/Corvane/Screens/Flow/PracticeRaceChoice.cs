using Corvane.Data.Courses;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Course and laps that the player chose last for a practice race. They are offered again, also after a restart.</summary>
public sealed class PracticeRaceChoice : ISystem
{
    private const string TrackSaveKey = "practice_track";
    private const string LapsSaveKey = "practice_laps";
    private const string EqualLevelsSaveKey = "practice_equal_levels";

    private string? m_track;

    public PracticeRaceChoice()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => OnInitialise());
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => OnShutdown());
    }

    public int Laps { get; set; } = LocalSetupData.UsualLaps;

    /// <summary>Whether all power-ups count as if they had the same level.</summary>
    public bool HasEqualLevels { get; set; }

    /// <summary>Whom and what the player takes along, and what the rivals have; not kept.</summary>
    public CharacterLoadout Team { get; set; } = CharactersManager.PlayerLoadout;

    public GlimletLoadout PowerUps { get; set; } = GlimletManager.PlayerLoadout;

    public CharacterLoadout RivalTeam { get; set; } = CharactersManager.PracticeRivalLoadout;

    public GlimletLoadout RivalPowerUps { get; set; } = GlimletManager.PracticeRivalLoadout;

    /// <summary>The first course on offer in place of one that is no longer there.</summary>
    public TrackDefinition Track
    {
        get => TrackManager.OnOffer.FirstOrDefault(track => track.SceneName == m_track) ?? TrackManager.OnOffer.First();
        set
        {
            m_track = value.SceneName;
            TracksLoader.SetFallbackTrack(value.SceneName);
        }
    }

    public void TakeUsualTeams() => (Team, PowerUps, RivalTeam, RivalPowerUps) =
        (CharactersManager.PlayerLoadout, GlimletManager.PlayerLoadout, CharactersManager.PracticeRivalLoadout, GlimletManager.PracticeRivalLoadout);

    private void OnInitialise()
    {
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnShutdown()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_track = properties.AsString(TrackSaveKey);
        Laps = properties.AsInt(LapsSaveKey) is > 0 and int laps ? laps : Laps;
        HasEqualLevels = properties.AsBool(EqualLevelsSaveKey);
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(TrackSaveKey, m_track ?? "");
        properties.AddProperty(LapsSaveKey, Laps);
        properties.AddProperty(EqualLevelsSaveKey, HasEqualLevels);
    }
}
