using System.Numerics;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Engine;
using Quillon;
using SkiaSharp;
using Tarvo.Enums;

namespace Pictures;

/// <summary>
/// Films what power-ups and team-mates do, for their pages in the garage. Each film has a race of its own, in which all drive straight on and equally
/// fast, so that it turns out alike each time. Only the team-mate that a film is about decides for itself.
/// </summary>
internal sealed class FilmStudio(Stage stage)
{
    private const int Width = 400, Height = 225, PicturesPerSecond = 12, Quality = 70;

    /// <summary>Degrees from bottom to top.</summary>
    private const float FieldOfView = 40;

    /// <summary>So many pictures from before the beginning fade in over the last ones, or the film would jerk each time that it begins anew.</summary>
    private const int Seam = 3;

    /// <summary>Metres before the others, and round a bend, drive those who have no part in it.</summary>
    private const float Backstage = 900;

    /// <summary>Seconds after which all are at full speed, and how far that takes them.</summary>
    private const double RunUp = 3, RunUpMetres = 120;

    /// <summary>Of the first few this one has the bubbles of a soundwave before the road.</summary>
    private const int Seed = 2;

    private static readonly TimeSpan s_between = TimeSpan.FromSeconds(1.0 / PicturesPerSecond);

    private AIScheduleManager m_decisions = null!;

    public void Take(Shot shot)
    {
        BeginRace(shot);
        Character[] cast = Cast(shot);
        SetDown(shot, cast, 0);
        List<Canvas> display = [];
        Scenes.FindComponents(includeInactive: false, display);
        display.ForEach(static canvas => canvas.Enabled = false);
        ShowBubbles();
        Aim(shot, cast[shot.FollowsRival ? 1 : 0]);
        Sprite sign = shot.Manner == 0 ? GlimletDefinition.Get(shot.PowerUp)!.Icon! : CharacterProfileDefinition.Get(shot.Manner)!.Icon!;
        Save(Play(shot, cast), Path.Combine(stage.Folder, sign.Name + VideoClip.Extension));
        display.ForEach(static canvas => canvas.Enabled = true);
        GameFlow.Instance!.LeaveRace();
        PassUntil(static () => !GameFlow.Instance.RaceFlowInProgress);
    }

    /// <summary>Who fires, and then its rivals.</summary>
    private static Character[] Cast(Shot shot)
    {
        IReadOnlyList<Character> racers = RaceCharactersManager.Instance!.Characters;
        Character first = racers.First(racer => racer.IsDominant && racer.IsOpponent == shot.PlayerIsRival);
        return [first, .. racers.Where(racer => racer.IsOpponentTo(first)).OrderByDescending(racer => racer.IsDominant)];
    }

    /// <summary>Of the race display only what blocks a rival's view is seen.</summary>
    private static void ShowBubbles()
    {
        Canvas view = new SceneObject("view").AddComponent<RectTransform>().SceneObject.AddComponent<Canvas>();
        Scenes.FindComponent<ScreenObstructionManager>()!.Transform.SetParent(view.Transform, keepWorld: false);
    }

    private static void Aim(Shot shot, Character racer)
    {
        var aim = new SceneObject("aim", racer.Transform);
        aim.Transform.LocalPosition = new Vector3(0, 0, shot.Aim);
        Onlooker onlooker = Camera.Main!.SceneObject.AddComponent<Onlooker>();
        (onlooker.Thing, onlooker.Place, onlooker.Above, onlooker.FieldOfView) = (aim.Transform, new Vector3(shot.Degrees, shot.Metres, 0), shot.Above, FieldOfView);
    }

    /// <summary>The team-mate that the film is about, or null.</summary>
    private static Character? Mate(Shot shot) =>
        shot.Manner == 0 ? null : RaceCharactersManager.Instance!.Characters.First(racer => racer is { IsFriendly: true, IsDominant: false } && racer.Params.Profile == shot.Manner);

    private void BeginRace(Shot shot)
    {
        PracticeRaceChoice teams = ProcessManager.GetSystem<PracticeRaceChoice>()!;
        if (shot.Manner != 0)
        {
            CharactersManager team = CharactersManager.Instance!;
            Characters mate = CharacterDefinition.GetAll().First(driver => driver.CharacterProfile == shot.Manner && driver.CharacterID != team.GetCurrentCharacter()).CharacterID;
            team.SwitchCharacterCache(teams.Team, team.GetCachedCharacterSlots(teams.Team)[1].Character, mate);
        }
        if (shot.PlayerIsRival)
        {
            (teams.Team, teams.RivalTeam) = (teams.RivalTeam, teams.Team);
        }
        PracticeRace.Start(TrackDefinition.Get(shot.Course)!, RaceMode.Team2P, [], hasEqualLevels: true, teams: teams);
        teams.TakeUsualTeams();
        CharactersManager.Instance!.RestoreCachedLoadouts();
        PassUntil(static () => ProcessManager.GetSystemSafe<AIScheduleManager>() is not null);
        m_decisions = ProcessManager.GetSystemSafe<AIScheduleManager>()!;
        ProcessManager.UnregisterSystem(m_decisions);                       // without it computer drivers decide nothing
        PassUntil(static () => SessionManager.CurrentSession is { IsRunning: true });
        ShowThings(false);
        SetDown(shot, Cast(shot), -RunUpMetres);
        stage.Skip(RunUp);
        ShowThings(shot.HasThings);
    }

    private static void ShowThings(bool areShown)
    {
        TracksLoader.Instance!.CurrentTrack!.RingManager.Enabled = areShown;
        List<Touchable> things = [];
        Scenes.FindComponents(includeInactive: true, things);
        things.FindAll(static thing => thing is PowerUp or Dashpad).ForEach(thing => thing.SceneObject.SetActive(areShown));
    }

    private void PassUntil(Func<bool> isDone)
    {
        while (!isDone())
        {
            stage.Skip(Stage.Frame);
        }
    }

    private static void SetDown(Shot shot, Character[] cast, double metres)
    {
        Course course = TracksLoader.Instance!.CurrentTrack!.Course!;
        Vector2[] places = [new Vector2(0, shot.Lane), .. shot.Rivals];
        Character? mate = Mate(shot);
        foreach (Character racer in RaceCharactersManager.Instance!.Characters)
        {
            int part = Array.IndexOf(cast, racer);
            Vector2 place = racer == mate ? shot.Mate : part >= 0 && part < places.Length ? places[part] : new Vector2(Backstage + (10 * racer.CharacterSessionIndex), 3);
            RoadFrame frame = course.Main.Frame((course.Place(shot.At) + metres + place.X + course.Main.Length) % course.Main.Length, Course.Slot(place.Y));
            racer.SetTransform(frame.Position, frame.Rotation);
            racer.TrackMovementController.SnapToTrack(frame.Position, frame.Rotation);
        }
    }

    /// <summary>The film, after the pictures that its end fades into.</summary>
    private List<SKBitmap> Play(Shot shot, Character[] cast)
    {
        Rng.Shared.Seed(Seed);
        Character? mate = Mate(shot);
        if (shot.PowerUp != 0)
        {
            Hold(mate ?? cast[0], shot.PowerUp, shot.Uses);
        }
        if (shot.Theirs != 0)
        {
            Hold(cast[1], shot.Theirs, 1);
        }
        List<SKBitmap> pictures = [];
        int? theyFire = Seam + (int?)(shot.TheyFire * PicturesPerSecond), playerFires = mate is null ? Seam : Seam + (int?)(shot.PlayerFires * PicturesPerSecond);
        for (int i = 0; i < Seam + (int)(shot.Seconds * PicturesPerSecond); i++)
        {
            DeviceInput.Key(KeyCode.RightArrow, i < shot.Steers * PicturesPerSecond);
            if (i == Seam && mate is not null)
            {
                LetDecide(mate);
            }
            if (i == playerFires)
            {
                WeaponManager.TriggerPowerup(cast[0]);
            }
            if (i == theyFire)
            {
                WeaponManager.TriggerPowerup(cast[1]);
            }
            pictures.Add(TakePicture());
        }
        return pictures;
    }

    /// <summary>All others have nothing to choose from.</summary>
    private void LetDecide(Character mate)
    {
        foreach (Character other in RaceCharactersManager.Instance!.Characters.Where(racer => racer != mate))
        {
            (other.Controller as ControllerAI)?.OverrideAIBehaviour(new Behaviour_Base());
        }
        ProcessManager.RegisterSystem(m_decisions);
    }

    private static void Hold(Character racer, Glimlet powerUp, int uses)
    {
        racer.ClearPowerup(instant: true, steal: false);
        racer.AssignPowerup(powerUp, uses, instant: true, steal: false);
    }

    private SKBitmap TakePicture()
    {
        stage.Skip(s_between.TotalSeconds - (1.5 * Stage.Frame));
        stage.Step();
        using SKBitmap seen = stage.Album.Look();
        return seen.Resize(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private static void Save(List<SKBitmap> pictures, string file)
    {
        for (int i = 0; i < Seam; i++)
        {
            using var canvas = new SKCanvas(pictures[^(Seam - i)]);
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * (i + 1) / (Seam + 1))) };
            canvas.DrawBitmap(pictures[i], 0, 0, new SKSamplingOptions(), paint);
        }
        SKWebpEncoderFrame[] frames = [.. pictures.Skip(Seam).Select(static picture => new SKWebpEncoderFrame(picture, s_between))];
        using SKData film = SKWebpEncoder.EncodeAnimated(frames, new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, Quality))!;
        File.WriteAllBytes(file, film.ToArray());
        Console.WriteLine($"{file}, {film.Size / 1024} KB");
        pictures.ForEach(static picture => picture.Dispose());
    }
}
