using Server;
using Server.Faults;

// Server home=FOLDER [fault=NAME]: serves the players of this machine until nobody plays any more; games start it by themselves.
// Server open home=FOLDER [port=PORT]: serves everybody who reaches this machine, until it is told to end.
// With lobby, players without an account can meet for races that bring nothing.
string? Find(string name) => Array.Find(args, argument => argument.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..];

bool isOpen = args.Contains("open");
if (Find("home") is not { } home)
{
    Console.Error.WriteLine("Start me with open home=FOLDER; the game starts its own server by itself.");
    return 1;
}
using ServedFolder? folder = ServedFolder.Take(home);
if (folder is null)
{
    if (isOpen)
    {
        Console.Error.WriteLine($"Another server has '{home}'.");
    }
    return isOpen ? 1 : 0;
}
if (!isOpen)
{
    Background.Enter(home);
}
// friends' games know this server by its address: it keeps its port from one evening to the next, unless somebody else has that
int last = isOpen && folder.LastPort is { } port ? port : GameServer.UsualPort;
int[] ports = int.TryParse(Find("port"), out int wanted) ? [wanted] : isOpen ? [last, .. Enumerable.Range(GameServer.UsualPort, 10), 0] : [last, 0];
if (await GameServer.StartAtFirstFree(ports, home, isOpen, folder.Word) is not { } started)
{
    Console.Error.WriteLine($"Another program has the port {wanted}.");
    return 1;
}
await using GameServer server = started;
server.Races.HasRoom = args.Contains("lobby");
if (Find("fault") is { } fault)
{
    server.Faults.Add(Fault.Parse(fault));
}
folder.Announce(server.Url);
if (isOpen)
{
    string[] addresses = [.. HomeNetwork.FindAddresses().Select(address => $"{address}:{new Uri(server.Url).Port}")];
    Console.WriteLine(addresses.Length == 0 ? "This machine is in no network: nobody else can play here." : "Everybody plays here with, you too:");
    foreach (string address in addresses)
    {
        Console.WriteLine($"  ./play server={address}");
        Console.WriteLine($"  on Windows and macOS, in the folder of the game: ./Corvane server={address}");
    }
    await server.Stopped;
}
else
{
    Console.WriteLine(server.Url);
    await new Attendance(server, home).WaitForTheLast();
}
return 0;
