using Server;
using Server.Faults;

// Server home=FOLDER [fault=NAME]: serves the players of a folder until nobody plays any more.
string? Find(string name) => Array.Find(args, argument => argument.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..];

if (Find("home") is not { } home)
{
    Console.Error.WriteLine("Start me with home=FOLDER, or by ./play online");
    return 1;
}
await using GameServer server = await GameServer.Start(home, port: GameServer.UsualPort);
if (Find("fault") is { } fault)
{
    server.Faults.Add(Fault.Parse(fault));
}
Console.WriteLine(server.Url);
await new Attendance(server, Path.Combine(home, "players")).WaitForTheLast();
return 0;
