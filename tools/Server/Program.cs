using Server;

string folder = args.Length > 0 ? args[0] : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Corvane", "server");
await using GameServer server = await GameServer.Start(folder, port: GameServer.UsualPort);
Console.WriteLine(server.Url);
await Task.Delay(Timeout.Infinite);
