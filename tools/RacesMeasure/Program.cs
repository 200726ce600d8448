using System.Globalization;
using Corvane.App;
using Corvane.Data;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Engine;
using Quillon.Collections;
using RaceServerAPI;
using Tarvo.Enums;

// RacesMeasure STYLE LINE RACES strong|weak|trial MODIFIER COURSE...
const double frame = 1 / 60.0;
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is ["people", ..])
{
    await PeopleRaces.Drive([.. args.Skip(1).Where(arg => !char.IsDigit(arg[0]))], int.Parse(args.FirstOrDefault(arg => char.IsDigit(arg[0])) ?? "4", CultureInfo.InvariantCulture));
    return;
}
if (args is ["person", ..])
{
    Person.Play(args[1], DrivingStyle.All.First(one => one.Name == args[2]));
    return;
}
DrivingStyle style = DrivingStyle.All.First(one => one.Name == args[0]);
Line.Kind = args[1] == "usual" ? "" : args[1];
int races = int.Parse(args[2]);
bool strong = args[3].StartsWith("strong"), trial = args[3].EndsWith("trial");
GameplayModifier[] modifiers = args[4] == "none" ? [] : [Enum.Parse<GameplayModifier>(args[4])];
Dictionary<string, int> laps = File.ReadLines(Directory.GetFiles("artifacts", "laps.txt", SearchOption.AllDirectories).Concat(Directory.Exists("content") ? [] : []).First()).Select(l => l.Split(' ')).ToDictionary(l => l[0], l => int.Parse(l[1]));
var clean = new Dictionary<string, double> { ["Dunmere"] = 114.8, ["Kelpmoor"] = 143.4, ["Tarnwick"] = 115.2, ["Vastrel"] = 136.5, ["Glissade"] = 126.3, ["Mirevale"] = 116.6, ["Sorbana"] = 127.8, ["Brackenfall"] = 117.4 };
using var host = new GameHost();
DeviceInput.Connect(host, 1280, 720);
Log.ToConsole = false;
Game.Load(menus: false);
var random = new Random(Environment.ProcessId);
for (int race = 0; race < races; race++)
{
    foreach (TrackDefinition course in TrackDefinition.GetAll().Where(track => args.Length < 6 ? track.TrackType != Tracks.FTUETrack : args.Skip(5).Any(wanted => track.SceneName.StartsWith(wanted))).ToArray())
    {
        Rng.Shared.Seed((Environment.ProcessId * 1000) + race);
        Race(course);
    }
}

void Race(TrackDefinition course)
{
    Characters[][] teams = [.. CharacterDefinition.GetAll().GroupBy(driver => driver.SynergyTeams[0]).Select(team => team.Select(driver => driver.CharacterID).ToArray())];
    teams.Shuffle(Rng.Shared);
    teams[0].Shuffle(Rng.Shared);
    GameFlow.Instance!.StartLocalRace(new LocalSetupData
    {
        RaceMode = trial ? RaceMode.TimeTrial1P : RaceMode.Team2P,
        TrackDefinition = course,
        GameplayModifiers = modifiers,
        CharactersTeamA = [.. teams[0].Take(trial ? 1 : 3).Select(DriverOf)],
        CharactersTeamB = trial || args[3] == "strongtrial" ? [] : [.. teams[1].Select(DriverOf)],
        GlimletsTeamA = trial ? [Glimlet.BoostSpeed] : strong ? [.. Enum.GetValues<Glimlet>().Where(g => g.ToString().StartsWith("Boost"))] : Enum.GetValues<Glimlet>(),
        TeamAPowerups = strong ? [.. Enum.GetValues<Glimlet>().Where(g => g.ToString().StartsWith("Boost")).Select(g => new PlayerPowerup { Type = GlimletManager.MapTypePowerupToServer(g), Level = 9, ChanceDouble = 0.3f, ChanceTriple = 0.08f })] : [],
        IncludeLocalPlayer = true,
        HostTier = strong ? Tiers.Tier10 : Tiers.Tier0,
        PlayerLevel = strong ? 40 : 1,
        Laps = 3,
    });
    RunUntil(() => SessionManager.CurrentSession is { IsRunning: true });
    Session session = SessionManager.CurrentSession!;
    var player = new KeyDriver(style, RaceCharactersManager.Instance!.Player!);
    var tracks = session.Players.ToDictionary(one => one, _ => new List<(long Time, int Speed)>());
    long last = 0;
    var home = new HashSet<SessionPlayer>();
    bool Look()
    {
        player.Drive();
        long now = session.FixedServerTimeMilliseconds;
        if (now >= last + 50)
        {
            last = now;
            foreach ((SessionPlayer one, var list) in tracks)
            {
                if (!one.FinishedRace && one.CanRequestSnapshot)
                {
                    var snapshot = new PlayerSnapshot();
                    one.RequestSnapshot(snapshot);
                    list.Add((snapshot.Time, snapshot.Speed));
                }
            }
        }
        foreach (SessionPlayer one in session.Players) { if (session.IsRunning && one.FinishedRace) { home.Add(one); } }
        return session.GameState == Session.GameStateType.Finished;
    }
    RunUntil(Look);
    player.LetGo();
    double way = 3 * laps[course.SceneName];
    double pace = clean.TryGetValue(clean.Keys.FirstOrDefault(k => course.SceneName.StartsWith(k.ToLowerInvariant())) ?? "", out double c) ? way / c : 0;
    foreach ((SessionPlayer one, var list) in tracks)
    {
        if (list.Count == 0 || one.FinalTime == 0) { continue; }
        double time = (one.FinalTime - session.StartTimeMilliseconds) / 1000.0;
        if (!trial && !home.Contains(one)) { continue; }
        string who = one == session.LocalPlayer ? "player" : "computer";
        Console.WriteLine($"{course.SceneName.Split('_')[0]} {who} time {time:F2} ofclean {(c > 0 ? time / c : 0):F3} way {Sum(list, session.StartTimeMilliseconds, long.MaxValue, []) / way:F4} top {list.Max(s => s.Speed) / 10.0:F0} "
            + $"gap18 {Worst(list, session, [18000]) / way:F4} stalls5x3 {Worst(list, session, [5000, 5000, 5000], 2000) / way:F4} one8cap2 {Worst(list, session, [8000], 2000) / way:F4}");
    }
    GameFlow.Instance.LeaveRace();
    RunUntil(() => !GameFlow.Instance.RaceFlowInProgress);
}

// the least of some tries, with gaps at chance
double Worst(List<(long Time, int Speed)> list, Session session, int[] gaps, long cap = long.MaxValue)
{
    double worst = double.MaxValue;
    for (int i = 0; i < 20; i++)
    {
        long length = list[^1].Time - session.StartTimeMilliseconds;
        worst = Math.Min(worst, Sum(list, session.StartTimeMilliseconds, cap, [.. gaps.Select(gap => (session.StartTimeMilliseconds + (long)(random.NextDouble() * (length - gap)), gap))]));
    }
    return worst;
}

double Sum(List<(long Time, int Speed)> list, long start, long cap, (long From, int Length)[] gaps)
{
    double sum = 0;
    (long Time, int Speed) last = (start, 0);
    foreach ((long Time, int Speed) one in list)
    {
        if (one.Time <= last.Time || gaps.Any(gap => one.Time >= gap.From && one.Time < gap.From + gap.Length)) { continue; }
        sum += Math.Min(cap, one.Time - last.Time) * Math.Max(one.Speed, last.Speed) / 10000.0;
        last = one;
    }
    return sum;
}

LocalSetupData.CharacterData DriverOf(Characters driver) => new(driver)
{
    SpeedLevel = 1, PowerLevel = 1, TechniqueLevel = 1, CharacterRank = strong ? 9 : 0,
    CarParts = strong ? [.. ((CarPartType[])[CarPartType.Front, CarPartType.Rear, CarPartType.Wheels]).Select(type => new CarPartTypePair { CarPartType = type, CarPart = CarPartDefinition.GetAll().First(part => part.Character == driver && part.CarPartType == type && part.CarPart.ToString().EndsWith("Spd")).CarPart })] : CarPartsManager.GetInitialCarPartsForCharacter(driver),
};

void RunUntil(Func<bool> condition)
{
    for (double time = 0; !condition(); time += frame)
    {
        if (time > 400) { throw new TimeoutException("The race does not go on."); }
        host.RunFrame(frame);
    }
}

