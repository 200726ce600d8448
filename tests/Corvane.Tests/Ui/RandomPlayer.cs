using System.Diagnostics;
using Corvane.Localisation;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Presses keys and places on the screen without a thought, pulls at some of them, looks for the way home in the end, and tells what the game complained of.</summary>
internal sealed class RandomPlayer(int seed, Action<int> runFrames)
{
    private static readonly KeyCode[] s_keys = [KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.Return, KeyCode.Return, KeyCode.Escape, KeyCode.Tab];

    private readonly Random m_random = new(seed);
    private readonly List<string> m_problems = [];

    private static bool IsHome => MenuSystem.Instance is { IsOpen: true, CurrentPageID: (int)MenuPageIdentifier.home_page } && DialogSystem.Instance.Empty;

    public IReadOnlyList<string> Play(int presses)
    {
        Log.Written += Hear;
        for (int i = 0; i < presses; i++)
        {
            PressSomething();
            LeaveRace(m_random.Next(30));
        }
        runFrames(60);
        // a search for a race is answered after real seconds, in which a fast machine makes any number of frames
        for (var patience = Stopwatch.StartNew(); !IsHome && patience.Elapsed < TimeSpan.FromMinutes(1);)
        {
            Press(KeyCode.Escape);
            runFrames(60);
            LoseWhatWasTriedOn();
            LeaveRace(after: 0);                    // the last press may have asked for one that is found only now
        }
        Log.Written -= Hear;
        Assert.True(IsHome, $"The way ends at {MenuSystem.Instance.CurrentPage?.Identifier} ({MenuSystem.Instance.CurrentState}) with {DialogSystem.Instance.CurrentPage?.Identifier}");
        return m_problems;
    }

    /// <summary>Who declines to lose a locked part that the kart wears stays on its page, as often as asked.</summary>
    private void LoseWhatWasTriedOn()
    {
        if (!DialogSystem.Instance.Empty && Scenes.FindComponent<DialogGeneralInformation>() is { } question && question.Title.Value == StringTable.GetString(Strings.BODY_PROMPT_LOSE_SELECTION))
        {
            question.Confirm();
            runFrames(60);
        }
    }

    private void LeaveRace(int after)
    {
        if (GameFlow.Instance!.RaceFlowInProgress)
        {
            runFrames(after);
            GameFlow.Instance.LeaveRace();
        }
    }

    private void PressSomething()
    {
        if (m_random.Next(3) == 0)
        {
            var place = new Vector2(m_random.Next(1280), m_random.Next(720));
            bool isFinger = m_random.Next(2) == 0;
            Point(isFinger, true, place);
            runFrames(m_random.Next(1, 3));
            for (int pulls = m_random.Next(3) == 0 ? m_random.Next(1, 5) : 0; pulls > 0; pulls--)
            {
                place.X = Math.Clamp(place.X + m_random.Next(-400, 400), 0, 1279);
                Move(isFinger, place);
                runFrames(m_random.Next(1, 8));
            }
            Point(isFinger, false, place);
        }
        else
        {
            Press(s_keys[m_random.Next(s_keys.Length)]);
        }
        runFrames(m_random.Next(1, 12));
    }

    private static void Point(bool isFinger, bool isDown, Vector2 place)
    {
        if (isFinger)
        {
            DeviceInput.Finger(1, isDown ? SDL_EventType.SDL_EVENT_FINGER_DOWN : SDL_EventType.SDL_EVENT_FINGER_UP, place);
        }
        else
        {
            DeviceInput.MouseButton(1, isDown, place);
        }
    }

    private static void Move(bool isFinger, Vector2 place)
    {
        if (isFinger)
        {
            DeviceInput.Finger(1, SDL_EventType.SDL_EVENT_FINGER_MOTION, place);
        }
        else
        {
            DeviceInput.MoveMouse(place);
        }
    }

    private void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        runFrames(1);
        DeviceInput.Key(key, false);
        runFrames(1);
    }

    private void Hear(LogLine line)
    {
        if (line.Type != EngineLogType.Log)
        {
            m_problems.Add(line.Text);
        }
    }
}
