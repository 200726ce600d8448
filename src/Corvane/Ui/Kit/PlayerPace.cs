using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a page show things in turn at the pace of the player: a press ends what moves, or what waits for it, and hastens what counts.</summary>
public sealed class PlayerPace
{
    /// <summary>How much faster a count is once the player has pressed, measured from its start.</summary>
    private const float FastCount = 2;

    /// <summary>The player has pressed on since the latest thing began.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>The player has seen enough: nothing moves, counts or waits any more.</summary>
    public bool IsSkipped { get; private set; }

    public void Press() => IsPressed = true;

    public void Skip() => IsPressed = IsSkipped = true;

    /// <summary>Whatever comes next takes its time again.</summary>
    public void Begin() => IsPressed = IsSkipped = false;

    /// <summary>Shows all moments from 0 to 1, or the last one at once when the player presses on.</summary>
    public IEnumerator Move(float seconds, Action<float> show)
    {
        IsPressed = IsSkipped;
        for (float time = 0; time < seconds && !IsPressed; time += Time.UnscaledDelta)
        {
            show(time / seconds);
            yield return null;
        }
        show(1);
    }

    /// <summary>Shows all moments of a count. A press hastens it and means nothing else.</summary>
    public IEnumerator Count(float seconds, Action<float> show)
    {
        IsPressed = IsSkipped;
        float time = 0;
        while (!IsSkipped && time / seconds * (IsPressed ? FastCount : 1) is < 1 and var share)
        {
            show(share);
            yield return null;
            time += Time.UnscaledDelta;
        }
        show(1);
        IsPressed = IsSkipped;
    }

    /// <summary>Waits until the player presses on.</summary>
    public IEnumerator Wait()
    {
        IsPressed = IsSkipped;
        while (!IsPressed)
        {
            yield return null;
        }
    }
}
