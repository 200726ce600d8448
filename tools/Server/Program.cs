using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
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
if (!int.TryParse(Find("port"), out int port))
{
    port = GameServer.UsualPort;
}
await using GameServer server = await Start();
server.Races.HasRoom = args.Contains("lobby");
if (Find("fault") is { } fault)
{
    server.Faults.Add(Fault.Parse(fault));
}
folder.Announce(server.Url);
if (isOpen)
{
    foreach (IPAddress address in NetworkInterface.GetAllNetworkInterfaces().SelectMany(way => way.GetIPProperties().UnicastAddresses).Select(one => one.Address)
        .Where(one => one.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(one)))
    {
        Console.WriteLine($"Your friends play here with: ./play server=http://{address}:{new Uri(server.Url).Port}");
    }
    await server.Stopped;
}
else
{
    Console.WriteLine(server.Url);
    await new Attendance(server, home).WaitForTheLast();
}
return 0;

async Task<GameServer> Start()
{
    try
    {
        return await GameServer.Start(home, port: port, isOpen: isOpen, word: folder.Word);
    }
    catch (IOException) when (!isOpen)
    {
        return await GameServer.Start(home, word: folder.Word);             // somebody else has the usual port
    }
}
