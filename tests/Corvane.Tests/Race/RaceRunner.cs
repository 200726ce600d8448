using Corvane.App;
using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Runs the real game without a window, as fast as it can, with frames of a sixtieth of a second.</summary>
internal sealed class RaceRunner : IDisposable
{
    public const double Frame = 1 / 60.0;

    private readonly GameHost m_host = new();

    public RaceRunner()
    {
        Log.ToConsole = false;
        Log.Written += Hear;
        Game.Load(menus: false);
        Rng.Shared.Seed(1);
    }

    /// <summary>Errors and exceptions that the game logged.</summary>
    public List<string> Problems { get; } = [];

    public static Session Session => SessionManager.CurrentSession!;

    public static RaceCharactersManager Racers => RaceCharactersManager.Instance!;

    public void Dispose()
    {
        m_host.Dispose();
        Log.Written -= Hear;
    }

    public void Start(string track = "dunmere_track_Easy_exported", bool player = false, int laps = LocalSetupData.UsualLaps, Glimlet[]? powerups = null, GameplayModifier[]? modifiers = null, RaceMode mode = RaceMode.Team2P, Characters[]? drivers = null, Tiers league = Tiers.Tier0)
    {
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            TrackDefinition = TrackDefinition.Get(track)!,
            Laps = laps,
            RaceMode = mode,
            CharactersTeamA = mode == RaceMode.TimeTrial1P ? [Characters.Zephro] : [.. drivers ?? [Characters.Zephro, Characters.Flimmo, Characters.Gruntar]],
            CharactersTeamB = mode == RaceMode.TimeTrial1P ? [] : [Characters.Kestra, Characters.Bulmo, Characters.Lirra],
            IncludeLocalPlayer = player,
            HostTier = league,
            GameplayModifiers = modifiers ?? [],
            GlimletsTeamA = powerups ?? [],
            GlimletsTeamB = powerups ?? [],
        });
    }

    /// <summary>Runs frames until something is the case, at most so many seconds of game time.</summary>
    public bool RunUntil(Func<bool> condition, double seconds)
    {
        for (double time = 0; time < seconds; time += Frame)
        {
            if (condition())
            {
                return true;
            }
            m_host.RunFrame(Frame);
        }
        return condition();
    }

    public void Frames(int count)
    {
        for (; count > 0; count--)
        {
            m_host.RunFrame(Frame);
        }
    }

    /// <summary>Lets the test press keys.</summary>
    public void ConnectDevices() => DeviceInput.Connect(m_host, 1280, 720);

    /// <summary>Holds a key down for a moment.</summary>
    public void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        Frames(20);
        DeviceInput.Key(key, false);
        Frames(1);
    }

    /// <summary>Takes the window away from the player, or gives it back.</summary>
    public void Focus(bool focused) => m_host.Focus(focused);

    /// <summary>All components of all loaded scenes, but for the templates: those are read when first needed, and kept.</summary>
    public static int CountObjects()
    {
        List<Component> all = [];
        Scenes.FindComponents(includeInactive: true, all);
        return all.Count(component => component.Transform.Root.SceneObject.Name != "templates");
    }

    /// <summary>How long a part waits for another is told in real seconds, of which a busy machine takes many.</summary>
    private void Hear(LogLine line)
    {
        if (line.Type != EngineLogType.Log && !line.Text.Contains("still waits for", StringComparison.Ordinal))
        {
            Problems.Add(line.Text);
        }
    }
}
