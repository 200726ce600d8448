using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Lets a number be heard while it counts up.</summary>
/// <param name="number">How often it ticks on its way.</param>
public sealed class CountingTicks(int number)
{
    private int m_next;

    /// <param name="share">How far the way is done, from 0 to 1; the end itself has sounds of its own.</param>
    /// <param name="semitones">By which this tick is higher than usual.</param>
    public void Reach(float share, int semitones = 0)
    {
        int tick = (int)(share * number);
        if (share < 1 && tick >= m_next)
        {
            m_next = tick + 1;
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(QXAudioTypes.BarFill, 1 + semitones);
        }
    }
}
