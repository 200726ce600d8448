using System.Globalization;
using Corvane.App;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Screens.Home;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Sets up a practice race: the player picks driver, track and laps and starts against computer drivers.</summary>
public sealed class LobbyFlow : GuiPageContent
{
    private const int TeamSize = 3;

    private static int s_selectedTrackIndex;
    private static int s_selectedLaps = 3;

    private int m_lapsMin = 1;
    private int m_lapsMaxInPractice = 99;
    private Text m_trackName = null!;
    private Text m_trackDetails = null!;
    private Text m_lapCount = null!;
    private Text m_driverName = null!;
    private Text m_driverDetails = null!;
    private HomeStage m_stage = null!;

    /// <summary>The driver whom the player races with.</summary>
    public static Characters SelectedDriver { get; private set; } = Characters.Zephro;

    private static TrackDefinition SelectedTrack => TrackDefinition.GetAll().ElementAt(s_selectedTrackIndex);

    public override void OnShow() => Refresh();

    public void Action_SelectTrack(int delta)
    {
        s_selectedTrackIndex = Step(s_selectedTrackIndex, delta, TrackDefinition.Count);
        Refresh();
    }

    public void Action_SelectDriver(int delta)
    {
        List<Characters> drivers = [.. CharacterDefinition.GetAll().Select(driver => driver.Character)];
        SelectedDriver = drivers[Step(drivers.IndexOf(SelectedDriver), delta, drivers.Count)];
        Refresh();
    }

    public void Action_AddLap() => ModifyLapCount(1);

    public void Action_RemoveLap() => ModifyLapCount(-1);

    /// <summary>The player is ready: the race begins.</summary>
    public void Action_ToggleReady() => StartPracticeRace();

    public void Action_LeaveLobby() => MenuSystem.Instance!.ClosePage();

    private static int Step(int index, int delta, int count) => ((index + delta) % count + count) % count;

    private void ModifyLapCount(int delta)
    {
        s_selectedLaps = Math.Clamp(s_selectedLaps + delta, m_lapsMin, m_lapsMaxInPractice);
        Refresh();
    }

    private void Refresh()
    {
        TrackDefinition track = SelectedTrack;
        string zone = track.Record.Zone.GetString();
        m_trackName.Content = StringTable.GetString(StringTable.GetStringID("TRACK_" + zone));
        m_trackDetails.Content = $"{StringTable.GetString(StringTable.GetStringID("ZONE_" + zone))} · {StringTable.GetString(StringTable.GetStringID("DIFFICULTY_" + track.Record.Difficulty.GetString()))}";
        m_lapCount.Content = s_selectedLaps.ToString(CultureInfo.CurrentCulture);
        CharacterDefinition driver = CharacterDefinition.Get(SelectedDriver)!;
        m_driverName.Content = driver.Character.GetString();
        m_driverDetails.Content = StringTable.GetString(StringTable.GetStringID("PROFILE_" + driver.CharacterProfile.GetString()));
        m_stage.Show(driver);
    }

    /// <summary>The player's team-mates and rivals are the drivers that follow in the list.</summary>
    private static void StartPracticeRace()
    {
        List<Characters> drivers = [.. CharacterDefinition.GetAll().Select(driver => driver.Character)];
        int first = drivers.IndexOf(SelectedDriver);
        List<Characters> chosen = [.. Enumerable.Range(0, 2 * TeamSize).Select(i => drivers[(first + (i * 2)) % drivers.Count])];
        TrackDefinition track = SelectedTrack.Clone();
        track.LapCount = s_selectedLaps;
        MenuSystem.Instance!.MoveToPage("loading");
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            TrackDefinition = track,
            CharactersTeamA = [.. chosen[..TeamSize]],
            CharactersTeamB = [.. chosen[TeamSize..]],
        });
    }
}
