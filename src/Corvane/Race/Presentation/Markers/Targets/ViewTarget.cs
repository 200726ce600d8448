using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>
/// A marker for something in the world. One that lies over the picture is put where its target is seen, and may fade and shrink with the
/// distance; one that stands in the world itself may fade and change its size while it is young.
/// </summary>
[ExecutionOrder(FrameOrder.Markers)]
public abstract class ViewTarget : ViewBase
{
    private readonly Vector3 m_worldOffset;
    private readonly bool m_fadeOverDistance;
    private readonly bool m_resizeOverDistance;

    /// <summary>Over nearness, from 0 at the greatest distance to 1 at the least; for markers in the world over seconds.</summary>
    private readonly AnimationCurve m_fadeCurve = new();
    private readonly AnimationCurve m_sizeCurve = new();

    /// <summary>The marker shows within these distances, unless they are alike.</summary>
    private readonly float m_minDistance;
    private readonly float m_maxDistance;
    private Vector3? m_targetWorldspacePosition;
    private Vector3 m_scale = Vector3.One;
    private float m_timer;

    /// <summary>What the marker follows, or null.</summary>
    public Transform? TargetTransform { get; private set; }

    protected abstract Vector3 TargetPosition { set; }

    protected abstract Vector3 TargetScale { get; set; }

    protected abstract Colour TargetColour { get; set; }

    /// <summary>Whether the marker lies over the picture.</summary>
    protected abstract bool ProjectToScreenSpace { get; }

    /// <summary>Follows something else, or nothing.</summary>
    public virtual void SetTargetTransform(Transform? target)
    {
        TargetTransform = target;
        SetTargetPosition(target.OrNull()?.Position);
    }

    /// <summary>Marks a place; without one the marker hides.</summary>
    public void SetTargetPosition(Vector3? position) => m_targetWorldspacePosition = position;

    /// <summary>Lets the marker be young again.</summary>
    public virtual void Refresh() => m_timer = 0;

    protected abstract void ShowTarget(bool isShown);

    protected override void OnSetup(ViewParameters? viewParams)
    {
        m_scale = TargetScale;
        SetTargetPosition((viewParams as ViewTargetParameters)?.WorldspaceTarget);
    }

    protected override void LateUpdate()
    {
        if (TargetTransform is { } followed)
        {
            SetTargetPosition(followed.OrNull()?.Position);
        }
        ShowTarget(m_targetWorldspacePosition is { } target && Camera.Main is { } camera && (ProjectToScreenSpace ? Project(target, camera) : Age(target)));
    }

    private bool Project(Vector3 target, Camera camera)
    {
        Vector3 seen = camera.WorldToScreen(target + m_worldOffset);
        TargetPosition = seen;
        if (m_maxDistance <= m_minDistance)
        {
            return seen.Z > 0;
        }
        float nearness = 1 - ((seen.Z - m_minDistance) / (m_maxDistance - m_minDistance));
        if (m_fadeOverDistance)
        {
            TargetColour = TargetColour.WithAlpha(m_fadeCurve.Evaluate(nearness));
        }
        if (m_resizeOverDistance)
        {
            TargetScale = new Vector3(m_sizeCurve.Evaluate(nearness));
        }
        return nearness is >= 0 and <= 1;
    }

    private bool Age(Vector3 target)
    {
        TargetPosition = target + m_worldOffset;
        m_timer += Time.Delta;
        if (m_fadeCurve.LastTime > 0)
        {
            TargetColour = TargetColour.WithAlpha(m_fadeCurve.Evaluate(m_timer));
        }
        if (m_sizeCurve.LastTime > 0)
        {
            TargetScale = m_scale * m_sizeCurve.Evaluate(m_timer);
        }
        return true;
    }
}
