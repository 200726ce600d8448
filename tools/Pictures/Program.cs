using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Corvane.App;
using Corvane.Data.Courses;
using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Engine;
using Quillon;
using SkiaSharp;
using Tarvo.Enums;

// Pictures FOLDER COMMAND...: plays the game without a display, at its own pace, and saves what is seen.
//   race=SCENE        starts a practice race       wait=SECONDS      lets the game run
//   race=SCENE,GrimbotBlast                        the same with what is special about it
//   skip=SECONDS      the same without drawing, many times as fast
//   picture=NAME      saves NAME.png
//   speed=SECONDS     tells how long frames of the race take, over so many seconds, each followed by three that are not drawn
//   pages             tells how long each page takes to open from home, and what it costs at rest
//   speeds=SECONDS    the same for a race on every course
//   sheet=NAME        saves all pictures so far as one, two in a row
//   tour=METRES       sets the player down every so many metres of the course, and saves what is seen there as tour1.png and so on
//   give=GLIMLET      hands the player a power-up  fire=GLIMLET      lets the player use one; with several uses give=GLIMLET,3
//   attack=GLIMLET    lets the rival furthest behind use one on the player; attack=GLIMLET,40 from 40 metres behind
//   from=DEGREES,METRES,RACER   looks at a racer from near by; 0 degrees is from behind, racer 0 the first
//   see=NAME          looks at the first thing of the track with this name, such as 'speed gate'
//   effect=TYPE,RACER   lets a racer show an effect, such as CharacterLandFromJump
//   moment=TRIGGER,RACER   lets a racer's animators play what belongs to a moment, such as On_PlayerWin
//   hold=KEY, release=KEY, press=KEY               click=X,Y, hold=X,Y, move=X,Y, release=X,Y   from the lower left
//   write=TEXT         types into the field that was clicked
//   scheme=SteeringScheme                          menu              opens the menus
//   size=1280x960     another size of the picture   scene=NAME      loads a scene beside the others, such as s_kit
//   language=German   speaks another language       page=NAME         opens the menus on a page, such as settings
//   dialog=NAME       opens a dialog, such as control_remapping
//   reach              tells which controls of the open page arrow keys do not lead to
//   overlay=NAME       shows an overlay, such as matchmaking
//   finish             brings the player over the finish line for the last time
//   connection=STATUS   lets the race display believe that the race connection is so, such as Poor or LostButReconnecting
//   online            the game has a server of its own and begins as a new player's; time runs as on the wall
//   film=SECONDS      saves what is seen every tenth of a second, for so long
//   begin             the first command meets the game as it begins for a new player
//   reload            the game begins anew, as after a change of language
//   fault=PATH,NAME   the server of an online game fails once, such as /accounts/login,Ban
//   toasts            has the menus show one toast of each kind
//   won               gives the player boxes, coins and trophies; comes before page and dialog
//   quality=SETTING   draws with less work, such as Low
int[] size = [.. (args.FirstOrDefault(arg => arg.StartsWith("size=", StringComparison.Ordinal)) ?? "size=1280x720")[5..].Split('x').Select(int.Parse)];
(int width, int height) = (size[0], size[1]);
const double frame = 1 / 60.0;
string folder = args[0];
Directory.CreateDirectory(folder);
var saved = new List<SKBitmap>();
var clock = Stopwatch.StartNew();
bool online = args.Contains("online");
using var game = new GameWindow(width, height, offscreen: true);
var speed = new FrameSpeed(game);
DeviceInput.Connect(game.Host, width, height);
bool begins = args.Contains("begin");
if (online)
{
    OnlineStart.Begin(args.FirstOrDefault(arg => arg.StartsWith("fault=", StringComparison.Ordinal))?[6..]);
    if (!begins)
    {
        OnlineStart.GoHome(Step);
    }
}
else if (begins)
{
    Game.Start(saves: false);
}
else
{
    Game.Load(menus: false);
}
foreach (string command in args.Skip(1))
{
    string[] parts = command.Split('=', 2);
    string value = parts.ElementAtOrDefault(1) ?? "";
    switch (parts[0])
    {
        case "race":
            string[] race = value.Split(',');
            bool isTrial = race.Contains(nameof(RaceMode.TimeTrial1P));
            PracticeRace.Start(TrackDefinition.Get(race[0])!, isTrial ? RaceMode.TimeTrial1P : RaceMode.Team2P, [.. race.Skip(isTrial ? 2 : 1).Select(Enum.Parse<GameplayModifier>)]);
            break;
        case "size" or "online" or "begin" or "fault":
            break;
        case "film":
            for (int tenth = 0; tenth < Number(value) * 10; tenth++)
            {
                Wait(0.1);
                Save(Path.Combine(folder, $"film{tenth:00}.png"));
            }
            break;
        case "reload":
            AppFlow.Instance!.ReloadApp();
            break;
        case "scene":
            Scenes.Load(value, LoadMode.Additive);
            break;
        case "wait":
            Wait(Number(value));
            break;
        case "hold" or "release":
            if (value.Contains(','))
            {
                DeviceInput.MouseButton(1, parts[0] == "hold", Point(value));
            }
            else
            {
                DeviceInput.Key(Enum.Parse<KeyCode>(value), parts[0] == "hold");
            }
            Step();
            break;
        case "press":
            DeviceInput.Key(Enum.Parse<KeyCode>(value), true);
            Step();
            DeviceInput.Key(Enum.Parse<KeyCode>(value), false);
            Step();
            break;
        case "write":
            DeviceInput.Write(value);
            Step();
            break;
        case "move":
            DeviceInput.MoveMouse(Point(value));
            Step();
            break;
        case "click":
            DeviceInput.MouseButton(1, true, Point(value));
            Step();
            DeviceInput.MouseButton(1, false, Point(value));
            Step();
            break;
        case "toasts":
            Examples.ShowToasts();
            break;
        case "won":
            Examples.Equip();
            (SessionManager.Instance!.CachedSessionResults.ShouldPresent, SessionManager.Instance.CachedSessionResults.TrophyDelta) = (true, 30);
            break;
        case "menu":
            AppFlow.Instance!.OpenMenus();
            break;
        case "language":
            Language.OverrideLanguage(Enum.Parse<Languages>(value));
            break;
        case "page":
            AppFlow.Instance!.OpenMenus();
            MenuSystem.Instance.MoveToPage(Enum.Parse<MenuPageIdentifier>(value), Examples.For(value));
            break;
        case "dialog":
            DialogSystem.Instance.ShowPage(Enum.Parse<DialogPageIdentifier>(value), Examples.For(value));
            break;
        case "reach":
            foreach (string line in KeyWalk.FindUnreached(Step))
            {
                Console.WriteLine(line);
            }
            break;
        case "overlay":
            OverlaySystem.Instance.ShowPage(Enum.Parse<OverlayPageIdentifier>(value), Examples.For(value));
            break;
        case "finish":
            RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceCharactersManager.Instance!.Player!);
            break;
        case "connection":
            QXEventDispatch.GenerateEvent("ConnectionQualityChanged", Enum.Parse<ConnectionBase.ConnectionStatus>(value));
            break;
        case "quality":
            SupportedFeatures.UpdateUserQualitySetting(Enum.Parse<SupportedFeatures.UserDefinedQualitySetting>(value));
            break;
        case "scheme":
            SettingsManager.Instance!.SteeringScheme = Enum.Parse<SteeringScheme>(value);
            break;
        case "skip":
            game.IsDrawing = false;
            Wait(Number(value));
            game.IsDrawing = true;
            break;
        case "sheet":
            SaveSheet(Path.Combine(folder, value + ".png"));
            break;
        case "tour":
            int sheets = 0;
            foreach (SKBitmap sheet in new CourseTour(game, Look).Sheets(Number(value)))
            {
                Write(sheet, Path.Combine(folder, $"tour{++sheets}.png"));
            }
            break;
        case "give" or "fire":
            RaceCharactersManager.Instance!.Player!.ClearPowerup(instant: true, steal: false);
            RaceCharactersManager.Instance.Player.AssignPowerup(Enum.Parse<Glimlet>(value.Split(',')[0]), int.Parse(value.Split(',').ElementAtOrDefault(1) ?? "1", CultureInfo.InvariantCulture), instant: true, steal: false);
            if (parts[0] == "fire")
            {
                WeaponManager.TriggerPowerup(RaceCharactersManager.Instance.Player);
            }
            break;
        case "attack":
            Character rival = RaceCharactersManager.Instance!.Characters.Where(racer => racer.IsOpponent)
                .MaxBy(racer => RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex))!;
            string[] attack = value.Split(',');
            if (attack.Length > 1)
            {
                Transform player = RaceCharactersManager.Instance.Player!.Transform;
                Vector3 behind = player.Position - (player.Forward * (float)Number(attack[1]));
                rival.SetTransform(behind, player.Rotation);
                rival.TrackMovementController.SnapToTrack(behind, player.Rotation);
            }
            WeaponManager.Instance!.OnFire(Enum.Parse<Glimlet>(attack[0]), 1, 0, rival, RaceCharactersManager.Instance.Player, SessionManager.CurrentSession!.FixedServerTimeMilliseconds, networkID: 0);
            break;
        case "from":
            float[] place = [.. value.Split(',').Select(number => (float)Number(number)), 0, 0];
            SceneObject camera = Camera.Main!.SceneObject;
            Onlooker onlooker = camera.GetComponent<Onlooker>().OrNull() ?? camera.AddComponent<Onlooker>();
            (onlooker.Place, onlooker.Thing) = (new Vector3(place[0], place[1], place[2]), null);
            break;
        case "see":
            Transform thing = TracksLoader.Instance!.CurrentTrack!.Transform.Children.First(child => child.SceneObject.Name.StartsWith(value, StringComparison.Ordinal));
            Onlooker watcher = Camera.Main!.SceneObject.AddComponent<Onlooker>();
            (watcher.Place, watcher.Thing) = (new Vector3(0, 9, 0), thing);
            break;
        case "effect":
            RaceCharactersManager.Instance!.Characters[(int)Number(value.Split(',')[1])].ActivateEffect(Enum.Parse<CharacterEffectType>(value.Split(',')[0]), play: true);
            break;
        case "moment":
            RaceCharactersManager.Instance!.Characters[(int)Number(value.Split(',')[1])].AnimationController.SetTrigger(value.Split(',')[0]);
            break;
        case "speed":
            speed.Measure((int)Number(value));
            break;
        case "pages":
            AppFlow.Instance!.OpenMenus();
            Wait(2);
            new PageSpeed(game, Step).MeasureAll();
            break;
        case "speeds":
            speed.MeasureAllCourses((int)Number(value));
            break;
        case "picture":
            Step();
            Save(Path.Combine(folder, value + ".png"));
            break;
        default:
            Console.Error.WriteLine($"unknown command '{command}'");
            return 1;
    }
}
return 0;

void Wait(double seconds)
{
    for (double end = Time.UnscaledNow + seconds; Time.UnscaledNow < end;)
    {
        Step();
    }
}

void Step()
{
    if (online)
    {
        Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, frame - clock.Elapsed.TotalSeconds)));
    }
    double passed = online ? Math.Max(clock.Elapsed.TotalSeconds, frame) : frame, lived = Math.Min(passed, 0.25);
    clock.Restart();
    game.Host.RunFrame(lived, passed - lived);
}

static Vector2 Point(string text) => new((float)Number(text.Split(',')[0]), (float)Number(text.Split(',')[1]));

static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

void Save(string path)
{
    saved.Add(Look());
    Write(saved[^1], path);
}

SKBitmap Look()
{
    byte[] pixels = game.Window.ReadPicture();
    var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
    System.Runtime.InteropServices.Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
    return bitmap;
}

void SaveSheet(string path)
{
    const int w = 960, h = 540;
    using var sheet = new SKBitmap(2 * w, h * ((saved.Count + 1) / 2));
    using var canvas = new SKCanvas(sheet);
    for (int i = 0; i < saved.Count; i++)
    {
        using SKImage picture = SKImage.FromBitmap(saved[i]);
        canvas.DrawImage(picture, SKRect.Create(i % 2 * w, i / 2 * h, w, h), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
    saved.Clear();
    Write(sheet, path);
}

static void Write(SKBitmap bitmap, string path)
{
    using FileStream file = File.Create(path);
    bitmap.Encode(file, SKEncodedImageFormat.Png, 90);
    Console.WriteLine(path);
}
