namespace Engine;

/// <summary>Sets a number between two limits: by dragging, or step by step with keys.</summary>
public sealed class Slider : Selectable, IInitializePotentialDragHandler, IDragHandler
{
    public float Least { get; set; }

    public float Most { get; set; } = 1;

    /// <summary>How far one press of a key goes; the value stays on these steps.</summary>
    public float Step { get; set; } = 0.1f;

    /// <summary>Keeps keys away, where a whole row stands for its slider.</summary>
    public bool PointerOnly { get; set; }

    public override bool IsForPointersOnly => PointerOnly;

    /// <summary>As wide as the share that is set; its parent is the whole way.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Its anchors are put where the value is.</summary>
    public RectTransform? Knob { get; set; }

    /// <summary>Comes when the player has moved the slider.</summary>
    public EngineEvent<float> OnValueChanged { get; } = new();

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(Least + (MathF.Round((value - Least) / Step) * Step), Least, Most);
            ShowValue();
        }
    }

    private RectTransform Way => Fill.OrNull()?.Parent as RectTransform ?? (RectTransform)Transform;

    public void OnInitializePotentialDrag(PointerEventData eventData) => Follow(eventData);

    public void OnDrag(PointerEventData eventData) => Follow(eventData);

    /// <summary>Keys along the slider move the knob, the others lead to the neighbours.</summary>
    public override void OnMove(AxisEventData eventData)
    {
        if (eventData.MoveDirection is MoveDirection.Left or MoveDirection.Right)
        {
            Change(Value + (eventData.MoveDirection == MoveDirection.Right != Way.IsMirrored ? Step : -Step));
        }
        else
        {
            base.OnMove(eventData);
        }
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    private void ShowValue()
    {
        float share = Maths.InverseLerp(Least, Most, Value);
        if (Fill.OrNull() is { } fill)
        {
            fill.AnchorMax = new Vector2(share, 1);
        }
        if (Knob.OrNull() is { } knob)
        {
            (knob.AnchorMin, knob.AnchorMax) = (new Vector2(share, 0.5f), new Vector2(share, 0.5f));
        }
    }

    private void Follow(PointerEventData eventData)
    {
        RectTransform way = Way;
        float share = Maths.InverseLerp(way.Rect.X, way.Rect.Max.X, way.FromScreen(eventData.Position).X);
        Change(float.Lerp(Least, Most, way.IsMirrored ? 1 - share : share));
    }

    private void Change(float value)
    {
        float before = Value;
        Value = value;
        if (Value != before && IsInteractable)
        {
            OnValueChanged.Invoke(Value);
        }
    }
}
