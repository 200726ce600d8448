using System.Diagnostics;
using System.Globalization;
using Corvane.App;
using Corvane.Data;
using Corvane.Race.Net;
using Engine;
using SkiaSharp;
using Tarvo.Enums;

// Pictures FOLDER COMMAND...: plays the game without a display, at its own pace, and saves what is seen.
//   race=SCENE        starts a practice race       wait=SECONDS      lets the game run
//   picture=NAME      saves NAME.png               speed=SECONDS     runs as fast as it can and tells how fast that is
//   hold=KEY, release=KEY, press=KEY               click=X,Y         in points of a picture of 1280 by 720
const int width = 1280, height = 720;
const double frame = 1 / 60.0;
string folder = args[0];
Directory.CreateDirectory(folder);
using var game = new GameWindow(width, height, offscreen: true);
Game.Load();
foreach (string command in args.Skip(1))
{
    string[] parts = command.Split('=', 2);
    string value = parts.ElementAtOrDefault(1) ?? "";
    switch (parts[0])
    {
        case "race":
            TrackDefinition track = TrackDefinition.Get(value)!;
            GameFlow.Instance!.StartLocalRace(new LocalSetupData
            {
                TrackDefinition = track,
                CharactersTeamA = [Characters.Zephro, Characters.Flimmo, Characters.Gruntar],
                CharactersTeamB = [Characters.Kestra, Characters.Bulmo, Characters.Lirra],
                IncludeLocalPlayer = true,
            });
            break;
        case "wait":
            for (double time = Number(value); time > 0; time -= frame)
            {
                game.Host.RunFrame(frame);
            }
            break;
        case "speed":
            Measure(Number(value));
            break;
        case "picture":
            game.Host.RunFrame(frame);
            Save(Path.Combine(folder, value + ".png"));
            break;
        default:
            Console.Error.WriteLine($"unknown command '{command}'");
            return 1;
    }
}
return 0;

static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

void Measure(double seconds)
{
    var times = new List<double>();
    long triangles = 0;
    for (double time = seconds; time > 0; time -= frame)
    {
        long start = Stopwatch.GetTimestamp();
        game.Host.RunFrame(frame);
        game.Window.Gl.Finish();
        times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        triangles += game.DrawnTriangles;
    }
    times.Sort();
    Console.WriteLine($"{times.Average():F1} ms a frame, 99 of 100 below {times[times.Count * 99 / 100]:F1} ms, {triangles / times.Count} triangles");
}

void Save(string path)
{
    byte[] pixels = game.Window.ReadPicture();
    using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
    System.Runtime.InteropServices.Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
    using FileStream file = File.Create(path);
    bitmap.Encode(file, SKEncodedImageFormat.Png, 90);
    Console.WriteLine(path);
}
