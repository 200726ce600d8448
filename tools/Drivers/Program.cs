using System.Globalization;
using Corvane.App;
using Corvane.Data;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Input.Settings;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Engine;
using Quillon.Collections;
using Tarvo.Enums;

// Drivers [STYLE] [RACES] [COURSE...]: drives races by pressed keys, without a window and as fast as it can, and tells how they end.
//   STYLE    clean: a moment late, drifts, uses each power-up at once    aiming: the same, but keeps a weapon until it can hit or the next boxes come
//            eager: like clean, and steers for what an event is about: the slipstream of who leads, gates, things to collect
//            plain: lets go of each drift before it brings a boost    careless: misses every third bend    idle: touches no key    computers: nobody plays
// Whole teams of friends race each other, in karts as a new player has them.
//   team=own   always lets the player race with the team that everybody has at first    driver=NAME   always with this driver, such as Borlan, and its friends
//   RACES    on each course, 4 unless told otherwise    COURSE    the beginning of a scene's name; all that are on offer unless told otherwise; firstbreeze is a new player's first race
//   league=TIER   against the rivals of a league, such as Tier6    kind=EVENT   as on the weekend of an event, such as SlipstreamMayhem
//   seed=NUMBER   the same teams and luck again, to compare two versions; another one each time unless told otherwise
//   by=DEVICE   keys, mouse, finger or stick; keys unless told otherwise
//   scheme=SCHEME   what mouse and finger pull: BigWheel, as at first, MiniWheel or Thumbstick    sensitivity=HOW   Low, Medium, as at first, or High
// Drivers people STYLE STYLE... [RACES]: two or four people race each other through a server, in real time, each with a program of their own.
const double frame = 1 / 60.0;
const int mostSeconds = 400;
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is ["people", ..])
{
    await PeopleRaces.Drive([.. args.Skip(1).Where(arg => !char.IsDigit(arg[0]))], int.Parse(args.FirstOrDefault(arg => char.IsDigit(arg[0])) ?? "4", CultureInfo.InvariantCulture));
    return 0;
}
if (args is ["person", ..])
{
    Person.Play(args[1], DrivingStyle.All.First(one => one.Name == args[2]), args[3]);
    return 0;
}
Tiers league = Enum.Parse<Tiers>(Setting("league") ?? "Tier0");
GameplayModifier[] modifiers = Setting("kind") is { } kind ? [Enum.Parse<GameplayModifier>(kind)] : [];
string device = Setting("by") ?? "keys";
SteeringScheme scheme = Enum.Parse<SteeringScheme>(Setting("scheme") ?? "BigWheel");
SteeringSensitivity sensitivity = Enum.Parse<SteeringSensitivity>(Setting("sensitivity") ?? "Medium");
int seed = int.Parse(Setting("seed") ?? Environment.ProcessId.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
bool hasOwnTeam = args.Contains("team=own");
Characters? leader = Setting("driver") is { } driverName ? Enum.Parse<Characters>(driverName) : null;
args = [.. args.Where(arg => !arg.Contains('='))];
string name = args.ElementAtOrDefault(0) ?? "clean";
int races = int.Parse(args.ElementAtOrDefault(1) ?? "4", CultureInfo.InvariantCulture);
string[] courses = [.. args.Skip(2)];
DrivingStyle? style = Array.Find(DrivingStyle.All, style => style.Name == name);
if (style is null && name != "computers")
{
    Console.Error.WriteLine($"Nobody drives like '{name}'.");
    return 1;
}
using var host = new GameHost();
DeviceInput.Connect(host, 1280, 720);
Log.ToConsole = false;
Game.Load(menus: false);
(SettingsManager.Instance!.SteeringScheme, SettingsManager.Instance.SteeringSensitivity) = (scheme, sensitivity);
SettingsManager.Instance.SteeringWheelEnabled = device == "finger";         // a thumb holds the wheel that it sees
Hand? hand = style is { Steers: true } ? Hand.For(device) : null;
var results = new List<RaceResult>();
var weapons = new WeaponCount();
for (int race = 0; race < races; race++)
{
    foreach (TrackDefinition course in (courses.Length == 0 ? TrackManager.OnOffer : TrackDefinition.GetAll()).Where(track => courses.Length == 0 || courses.Any(wanted => track.SceneName.StartsWith(wanted, StringComparison.Ordinal))).ToArray())
    {
        Rng.Shared.Seed((seed * 1000) + results.Count);
        results.Add(Race(course));
        ResultTable.Line(results[^1]);
    }
}
ResultTable.Tell(name, results);
weapons.Tell();
return 0;

string? Setting(string name) => Array.Find(args, arg => arg.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..];

static IEnumerable<Characters> FriendsOf(Characters driver) =>
    CharacterDefinition.GetAll().Where(friend => friend.SynergyTeams.Contains(CharacterDefinition.Get(driver)!.SynergyTeams[0]) && !CharactersManager.DoVariantBasesMatch(friend.CharacterID, driver))
        .DistinctBy(friend => friend.VariantBaseID).Take(2).Select(friend => friend.CharacterID);

RaceResult Race(TrackDefinition course)
{
    // drivers in other clothes, and who would be the fourth of his team, drive only when asked for, and never beside or against themselves
    Characters[][] teams =
        [.. CharacterDefinition.GetAll().Where(driver => !driver.IsCharacterVariant).GroupBy(driver => driver.SynergyTeams[0]).Select(team => team.Select(driver => driver.CharacterID).Take(3).ToArray())];
    teams.Shuffle(Rng.Shared);
    teams[0].Shuffle(Rng.Shared);
    Characters[]? own = leader is { } chosen ? [chosen, .. FriendsOf(chosen)]
        : hasOwnTeam ? [.. CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout).Select(slot => slot.Character)] : null;
    bool isFirstRace = course.TrackType == Tracks.FTUETrack;
    if (isFirstRace)
    {
        ClientDataApi.GameDefinitions definitions = DataManager.GameDefinitions!;
        teams = [[.. definitions.CharacterInitialLoadout!.Select(slot => slot!.Character)], [.. definitions.FtueOpponents!.Select(slot => slot!.Character)]];
    }
    else if (own is not null)
    {
        teams = [own, teams.First(team => !team.Any(rival => own.Any(driver => CharactersManager.DoVariantBasesMatch(driver, rival))))];
    }
    GameFlow.Instance!.StartLocalRace(new LocalSetupData
    {
        RaceType = isFirstRace ? RaceType.FTUE : RaceType.Practice,
        TrackDefinition = course,
        CharactersTeamA = [.. teams[0].Select(PracticeRace.DriverOf)],
        CharactersTeamB = [.. teams[1].Select(PracticeRace.DriverOf)],
        IncludeLocalPlayer = style is not null,
        HostTier = league,
        GameplayModifiers = modifiers,
        Laps = isFirstRace ? 1 : LocalSetupData.UsualLaps,
    });
    RunUntil(() => SessionManager.CurrentSession is { IsRunning: true });
    Session session = SessionManager.CurrentSession!;
    RaceRecord[] racers = [.. RaceCharactersManager.Instance!.Participants.Select(racer => new RaceRecord(racer))];
    Array.ForEach([.. RaceCharactersManager.Instance.Participants], racer => weapons.Follow(racer, style is not null && racer.IsLocalPlayer));
    KeyDriver? player = style is null ? null : new KeyDriver(style, RaceCharactersManager.Instance.Player!, hand is null ? null : hand.Press);
    RunUntil(() =>
    {
        Array.ForEach(racers, racer => racer.Look());
        player?.Drive();
        hand?.Move();
        return session.GameState == Session.GameStateType.Finished;
    });
    player?.LetGo();
    hand?.LetGo();
    var result = new RaceResult(course, [.. racers.OrderBy(racer => racer.Place)]);
    GameFlow.Instance.LeaveRace();
    RunUntil(() => !GameFlow.Instance.RaceFlowInProgress);
    return result;
}

void RunUntil(Func<bool> condition)
{
    for (double time = 0; !condition(); time += frame)
    {
        if (time > mostSeconds)
        {
            throw new TimeoutException("The race does not go on.");
        }
        host.RunFrame(frame);
    }
}
