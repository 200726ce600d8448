namespace Engine;

/// <summary>A finger or the mouse on its way over the interface; the same record serves from press to release.</summary>
public sealed class PointerEventData(EventSystem eventSystem, int pointerId) : BaseEventData(eventSystem)
{
    /// <summary>The finger's number, or -1 for the mouse.</summary>
    public int PointerId { get; } = pointerId;

    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Pixels moved since the frame before.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 ScrollDelta { get; set; }

    /// <summary>What lies under the pointer, or null.</summary>
    public SceneObject? CurrentRaycast { get; set; }

    /// <summary>What lay under it when it was pressed.</summary>
    public SceneObject? PressRaycast { get; set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? PointerPress { get; set; }

    /// <summary>The object that was hit by the press, whoever took it.</summary>
    public SceneObject? RawPointerPress { get; set; }

    /// <summary>The object that the pointer last entered.</summary>
    public SceneObject? PointerEnter { get; set; }

    /// <summary>The object that hears of a drag.</summary>
    public SceneObject? PointerDrag { get; set; }

    public bool Dragging { get; set; }

    /// <summary>Whether a drag begins only after some way.</summary>
    public bool UseDragThreshold { get; set; }

    /// <summary>Whether letting go still counts as a click.</summary>
    public bool EligibleForClick { get; set; }

    public int ClickCount { get; set; }

    /// <summary>Unscaled seconds at the last press.</summary>
    public double ClickTime { get; set; }

    /// <summary>The objects that know the pointer over them, innermost first.</summary>
    internal List<SceneObject> Hovered { get; } = [];
}
