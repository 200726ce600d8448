namespace Corvane.Race.Presentation;

/// <summary>Points to something in the world. <see cref="OffScreenPointers"/> puts it in its place.</summary>
public sealed class OffScreenPointer : Component
{
    private readonly RectTransform m_panel = null!;
    private readonly RectTransform? m_arrow;
    private ScreenEdge m_screenEdge;

    /// <summary>Comes with the degrees by which the arrow turns from the right.</summary>
    public FastAction<float>? OnSetRotation { get; set; }

    /// <summary>Comes with how far away the target is: 0 as near, 1 as far as a pointer shows.</summary>
    public FastAction<float>? OnSetNormalizedDistance { get; set; }

    public FastAction<ScreenEdge>? OnSetScreenEdge { get; set; }

    public Transform? Target { get; private set; }

    public RectTransform Panel => m_panel;

    public RectTransform? Arrow => m_arrow;

    /// <summary>Hides the pointer whatever it points to.</summary>
    public bool Disabled { get; set; }

    public void SetTarget(Transform? target) => Target = target;

    public void SetRotation(float degrees) => OnSetRotation.Invoke(degrees);

    public void SetNormalizedDistance(float distance) => OnSetNormalizedDistance.Invoke(distance);

    public void SetScreenEdge(ScreenEdge edge)
    {
        if (m_screenEdge != edge)
        {
            m_screenEdge = edge;
            OnSetScreenEdge.Invoke(edge);
        }
    }
}
