using System.Globalization;
using Engine;

// Evening [RACES] [STYLE] [SEED]: plays the first evening of a new player by pressing the real buttons, without a window, against a server
// of its own whose clock runs with the game. The first race and practice come before, as for everybody; what is told counts from home on.
// Tells after each race what the player has, and at the end where it has pressed.
// Where the player gets no further it tells where that is, and what was done to get there.
//   RACES   18 unless told otherwise      STYLE   clean, plain, careless or idle, as in tools/Drivers
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
int races = int.Parse(args.ElementAtOrDefault(0) ?? "18", CultureInfo.InvariantCulture);
DrivingStyle style = DrivingStyle.All.First(one => one.Name == (args.ElementAtOrDefault(1) ?? "plain"));
int seed = int.Parse(args.ElementAtOrDefault(2) ?? "1", CultureInfo.InvariantCulture);
Log.ToConsole = false;
Log.Written += line =>
{
    if (line.Type != EngineLogType.Log)
    {
        Console.Error.WriteLine($"{line.Type}: {line.Text}{line.Failure?.StackTrace}");
    }
};
using var world = new PlayedWorld(seed);
var player = new EveningPlayer(world, style);
player.ComeHome();
Console.WriteLine(EveningPlayer.Head);
for (int race = 1; race <= races; race++)
{
    player.GoHome();
    player.Race();
    player.GoHome();
    Console.WriteLine(player.Tell(race));
}
Console.WriteLine(player.TellPresses());
return 0;
