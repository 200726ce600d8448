using System.Collections.Concurrent;
using Corvane.App;
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Peers;

/// <summary>
/// A game with all its pages, in which a friend plays who does what the lines of the input say: "open", "join CODE", "press TEXT" with the name of a text on
/// a button, "lobby" and "choose WORDS" for the race server's own lobby, "solo", "rule" and "fewer" for the race, "key NAME", "type LETTERS", "drive STYLE" with one
/// of tools/Drivers, "quit". Writes what can be seen whenever it changes.
/// </summary>
internal sealed class Friend
{
    private readonly ConcurrentQueue<string> m_lines = new();
    private readonly GameHost m_host;
    private string m_seen = "", m_toast = "";
    private KeyDriver? m_driver;
    private DrivingStyle m_style = DrivingStyle.All[0];
    private bool m_hasQuit;

    public Friend(GameHost host, string gatekeeper, string name, string folder)
    {
        m_host = host;
        Paths.Writable = folder;
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device " + name, name));
        URLManager.GatekeeperURL = new Uri(gatekeeper);
        DeviceInput.Connect(host, 1280, 720);
        Game.Start();
        AppFlow.Instance!.SkipsFirstRun = true;
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        new Thread(ReadLines) { IsBackground = true }.Start();
    }

    public void Play()
    {
        var clock = System.Diagnostics.Stopwatch.StartNew();
        for (double time = 0; !m_hasQuit;)
        {
            double elapsed = clock.Elapsed.TotalSeconds - time;
            time += elapsed;
            m_host.RunFrame(elapsed);
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            Drive();
            if (AppFlow.Instance is { IsGameReady: true } && !MenuSystem.Instance.IsTransitioning && !DialogSystem.Instance.IsTransitioning && m_lines.TryDequeue(out string? line))
            {
                Do(line.Split(' ', 2));
            }
            Tell();
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, time + (1 / 60.0) - clock.Elapsed.TotalSeconds)));
        }
    }

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message) => m_toast = message is GeneralFeedbackMessage { Message: var text } ? text : m_toast;

    private void ReadLines()
    {
        while (Console.ReadLine() is { } line)
        {
            m_lines.Enqueue(line);
        }
    }

    private void Do(string[] words)
    {
        switch (words)
        {
            case ["open"]:
                ProcessManager.GetSystem<PrivateRaceManager>()!.UIRaceMode = RaceMode.Team2P;
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
                m_lines.Enqueue("press BUTTON_ROOM_OPEN");
                break;
            case ["join", var code]:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
                foreach (string next in new[] { "press BUTTON_ROOM_JOIN", "press BUTTON_ROOM_JOIN", "type " + code, "press BUTTON_ROOM_JOIN_NOW" })
                {
                    m_lines.Enqueue(next);
                }
                break;
            case ["solo"]:
                Scenes.FindComponent<ViewPrivateLobbyRace>()!.Action_UpdateMode();
                break;
            case ["rule"]:
                Scenes.FindComponent<ViewPrivateLobbyRace>()!.Action_CycleGameplayModifier(1);
                break;
            case ["fewer"]:
                Scenes.FindComponent<ViewPrivateLobbyRace>()!.Action_RemoveLap();
                break;
            case ["press", var text]:
                Press(StringTable.GetString(text));
                break;
            case ["lobby"]:
                MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_lobby);
                break;
            case ["choose", var shown]:
                Press(shown);
                break;
            case ["key", var key]:
                DeviceInput.Key(Enum.Parse<KeyCode>(key), true);
                m_host.RunFrame(1 / 60.0);
                DeviceInput.Key(Enum.Parse<KeyCode>(key), false);
                break;
            case ["type", var letters]:
                DeviceInput.Write(letters);
                break;
            case ["drive", var style]:
                m_style = DrivingStyle.All.First(one => one.Name == style);
                break;
            case ["quit"]:
                m_hasQuit = true;
                break;
        }
        for (int i = 0; i < 20; i++)
        {
            m_host.RunFrame(1 / 60.0);                          // two presses at once would count as one
        }
    }

    /// <summary>Presses the uppermost button with this text that can be pressed.</summary>
    private static void Press(string text)
    {
        var buttons = new List<QXButton>();
        Scenes.FindComponents(includeInactive: false, buttons);
        QXButton? button = buttons.FindLast(one => one.IsInteractable && Texts(one).Contains(text));
        Console.WriteLine(button is null ? $"no button {text}" : $"pressed {text}");
        button?.Press();
    }

    private static IEnumerable<string> Texts(QXButton button)
    {
        var texts = new List<Text>();
        button.GetComponentsInChildren(includeInactive: false, texts);
        return texts.Select(text => text.Content);
    }

    /// <summary>Drives as a fair player does, and leaves the results when all are through.</summary>
    private void Drive()
    {
        if (SessionManager.CurrentSession is not { IsRunning: true, CurrentRunData.LocalPlayerPositionData: null } || RaceCharactersManager.Instance?.Player.OrNull() is not { } player)
        {
            m_driver?.LetGo();
            m_driver = null;
            return;
        }
        m_driver ??= new KeyDriver(m_style, player);
        m_driver.Drive();
    }

    private void Tell()
    {
        PrivateLobby? room = ProcessManager.GetSystemSafe<PrivateRaceManager>()?.Cache.Lobby;
        string people = room is null ? "-" : $"{room.Code} {room.Status} {string.Join(',', room.Players.Select(player => $"{player.PlayerName}:{player.Status}"))} {room.Race.Track} {room.Race.Laps} {room.Race.Mode}";
        Session? race = SessionManager.CurrentSession;
        string order = race?.GameState == Session.GameStateType.Finished ? string.Join(',', race.CurrentRunData.PlayerPositions.Select(place => $"{place.PlayerIndex}{(place.SessionPlayerData.IsDominant ? place.Name : "")} {(place.FinishTime - race.StartTimeMilliseconds) / 1000.0:F1}")) : "";
        string dialog = DialogSystem.Instance.CurrentPage is null ? "" : string.Join('|', Texts(DialogSystem.Instance.CurrentPage));
        string seen = $"page={MenuSystem.Instance.CurrentPage?.SceneName} dialog={dialog} toast={m_toast} room={people} countdown={ProcessManager.GetSystemSafe<PrivateRaceManager>()?.Agent.Countdown} race={race?.GameState} order={order}";
        if (seen != m_seen)
        {
            Console.WriteLine($"{DateTime.Now:HH:mm:ss.f} {m_seen = seen}");
        }
    }

    private static IEnumerable<string> Texts(Component within)
    {
        var texts = new List<Text>();
        within.GetComponentsInChildren(includeInactive: false, texts);
        return texts.Select(text => text.Content).Where(text => text.Length > 0);
    }
}
