using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a page show things in turn at the pace of the player: a press ends what moves, or what waits for it.</summary>
public sealed class PlayerPace
{
    /// <summary>The player has pressed on since the latest thing began.</summary>
    public bool IsPressed { get; private set; }

    public void Press() => IsPressed = true;

    /// <summary>Shows all moments from 0 to 1, or the last one at once when the player presses on.</summary>
    public IEnumerator Move(float seconds, Action<float> show)
    {
        IsPressed = false;
        for (float time = 0; time < seconds && !IsPressed; time += Time.UnscaledDelta)
        {
            show(time / seconds);
            yield return null;
        }
        show(1);
    }

    /// <summary>Waits until the player presses on.</summary>
    public IEnumerator Wait()
    {
        IsPressed = false;
        while (!IsPressed)
        {
            yield return null;
        }
    }
}
