using Corvane.Data.Courses;
using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Engine;
using Quillon;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Begins and ends races.</summary>
internal static class RaceCommands
{
    /// <summary>Seconds in which a race that was asked for begins.</summary>
    private const double LongestWait = 60;

    public static readonly Command[] All =
    [
        new("race=SCENE", "starts a practice race; race=SCENE,GrimbotBlast with what is special about it, race=SCENE,TimeTrial1P or Solo4P for a race without teams", static (_, value) => Start(value.Split(','))),
        new("decisions", "lets the computer drivers of the next races show what they decide", static (_, _) => ControllerAI.ShowDebug = true),
        new("drive=STYLE", "drives the race by keys until the player is through: clean, plain, careless or idle, as tools/Drivers do", static (stage, value) => Drive(stage, value)),
        new("finish", "brings the player over the finish line for the last time", static (_, _) => RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceCharactersManager.Instance!.Player!)),
        new("connection=STATUS", "lets the race display believe that the race connection is so, such as Poor or LostButReconnecting",
            static (_, value) => QXEventDispatch.GenerateEvent("ConnectionQualityChanged", Command.Named<ConnectionBase.ConnectionStatus>(value))),
    ];

    private static void Drive(Stage stage, string style)
    {
        stage.Game.IsDrawing = false;
        for (double end = Time.UnscaledNow + LongestWait; SessionManager.CurrentSession is not { IsRunning: true }; stage.Step())
        {
            if (Time.UnscaledNow > end)
            {
                throw new MistakenCommandException("there is no race to drive");
            }
        }
        Character player = RaceCharactersManager.Instance!.Player!;
        var driver = new KeyDriver(DrivingStyle.All.FirstOrDefault(one => one.Name == style) ?? throw new UnknownNameException(style, DrivingStyle.All.Select(one => one.Name)), player);
        while (player.SessionPlayer is { FinishedRace: false })
        {
            driver.Drive();
            stage.Step();
        }
        driver.LetGo();
        stage.Game.IsDrawing = true;
    }

    private static void Start(string[] race)
    {
        string? mode = race.FirstOrDefault(Enum.GetNames<RaceMode>().Contains);
        GameplayModifier[] special = [.. race.Skip(1).Where(word => word != mode).Select(Command.Named<GameplayModifier>)];
        TrackDefinition track = TrackDefinition.Get(race[0])
            ?? throw new UnknownNameException(race[0], TrackDefinition.GetAll().Select(one => one.SceneName));
        PracticeRace.Start(track, Command.Named<RaceMode>(mode ?? nameof(RaceMode.Team2P)), special);
    }
}
