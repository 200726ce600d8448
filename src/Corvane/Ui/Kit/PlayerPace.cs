using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a page show things in turn at the pace of the player: a press ends what moves, or what waits for it.</summary>
public sealed class PlayerPace
{
    private bool m_isPressed;

    public void Press() => m_isPressed = true;

    /// <summary>Shows all moments from 0 to 1, or the last one at once when the player presses on.</summary>
    public IEnumerator Move(float seconds, Action<float> show)
    {
        m_isPressed = false;
        for (float time = 0; time < seconds && !m_isPressed; time += Time.UnscaledDelta)
        {
            show(time / seconds);
            yield return null;
        }
        show(1);
    }

    /// <summary>Waits until the player presses on.</summary>
    public IEnumerator Wait()
    {
        m_isPressed = false;
        while (!m_isPressed)
        {
            yield return null;
        }
    }
}
