/*
 * SetFill stores a target, and the Follow routine waits and then moves the shown filling towards
 * it in unscaled time. The routine reads the target anew in each frame, so a further change in the
 * same direction only shifts the goal. A change of direction starts it again with the other delay
 * and speed. Going inactive jumps to the target.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a filling follow a value after a moment, as what was lost in one blow drains behind the bar.</summary>
public sealed class DelayedImageFill : Component
{
    private readonly Image? m_image;
    private readonly ProgressBarRectMaskFill? m_rectMask;
    private readonly float m_increaseDelay;
    private readonly float m_decreaseDelay;

    /// <summary>Shares of the whole in a second.</summary>
    private readonly float m_increaseSpeed = 1;
    private readonly float m_decreaseSpeed = 1;
    private float m_targetFill;
    private int m_direction;
    private Routine? m_animation;

    private float Fill
    {
        // With neither image nor mask the target itself is returned, so Follow finds nothing left
        // to do.
        get => m_image.OrNull()?.FillAmount ?? m_rectMask.OrNull()?.FillAmount ?? m_targetFill;
        set
        {
            if (m_image.OrNull() is { } image)
            {
                image.FillAmount = value;
            }
            if (m_rectMask.OrNull() is { } mask)
            {
                mask.FillAmount = value;
            }
        }
    }

    /// <summary>Leads there, from 0 to 1; at once while nobody sees it.</summary>
    public void SetFill(float value)
    {
        m_targetFill = Maths.Clamp01(value);
        int direction = Math.Sign(m_targetFill - Fill);
        if (!SceneObject.ActiveInHierarchy)
        {
            Fill = m_targetFill;
        }
        else if (direction != m_direction || m_animation is not { IsDone: false })
        {
            m_direction = direction;
            StopRoutine(m_animation);
            m_animation = StartRoutine(Follow(direction > 0));
        }
    }

    /// <summary>
    /// Adds to the target, not to what is seen, so quick calls sum up: 0.5 and twice 0.2 lead to
    /// 0.9.
    /// </summary>
    public void AddFill(float value) => SetFill(m_targetFill + value);

    public void SetFillInstant(float value)
    {
        StopRoutine(m_animation);
        Fill = m_targetFill = Maths.Clamp01(value);
    }

    protected override void Awake() => m_targetFill = Fill;

    protected override void OnDisable() => SetFillInstant(m_targetFill);

    private IEnumerator Follow(bool rises)
    {
        yield return RoutineUtils.WaitForRealSeconds(rises ? m_increaseDelay : m_decreaseDelay);
        while (Fill != m_targetFill)
        {
            Fill = Maths.MoveTowards(Fill, m_targetFill, (rises ? m_increaseSpeed : m_decreaseSpeed) * Time.UnscaledDelta);
            yield return null;
        }
    }
}
