using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a page show things in turn at the pace of the player: a press ends what moves, or what waits for it.</summary>
public sealed class PlayerPace
{
    /// <summary>The player has pressed on since the latest thing began.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>The player has seen enough: nothing moves or waits any more.</summary>
    public bool IsSkipped { get; private set; }

    public void Press() => IsPressed = true;

    public void Skip() => IsPressed = IsSkipped = true;

    /// <summary>Whatever comes next takes its time again.</summary>
    public void Begin() => IsPressed = IsSkipped = false;

    /// <summary>The press has ended what it was meant for, and does not count for what comes next.</summary>
    public void UsePress() => IsPressed = IsSkipped;

    /// <summary>Shows all moments from 0 to 1, or the last one at once when the player presses on.</summary>
    public IEnumerator Move(float seconds, Action<float> show)
    {
        UsePress();
        return GoOn(seconds, show);
    }

    /// <summary>The same for what belongs to the latest thing: a press that has ended that ends this, too.</summary>
    public IEnumerator GoOn(float seconds, Action<float> show)
    {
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
        UsePress();
        while (!IsPressed)
        {
            yield return null;
        }
    }
}
