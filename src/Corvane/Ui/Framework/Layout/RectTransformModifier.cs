namespace Corvane.Ui.Framework;

/// <summary>Offers each number of an element's place by itself, for bindings, clips and settings. The others stay as they are.</summary>
public sealed class RectTransformModifier : Component
{
    /// <summary>What a number belongs to, on which axis it is, and whether it counts inwards while the element counts outwards.</summary>
    private static readonly Dictionary<RectSetting, (Part Part, int Axis, int Sign)> s_settings = new()
    {
        [RectSetting.Width] = (Part.Size, 0, 1),
        [RectSetting.Height] = (Part.Size, 1, 1),
        [RectSetting.PosX] = (Part.Position, 0, 1),
        [RectSetting.PosY] = (Part.Position, 1, 1),
        [RectSetting.XAnchorMin] = (Part.AnchorMin, 0, 1),
        [RectSetting.YAnchorMin] = (Part.AnchorMin, 1, 1),
        [RectSetting.XAnchorMax] = (Part.AnchorMax, 0, 1),
        [RectSetting.YAnchorMax] = (Part.AnchorMax, 1, 1),
        [RectSetting.LeftOffset] = (Part.OffsetMin, 0, 1),
        [RectSetting.BotOffset] = (Part.OffsetMin, 1, 1),
        [RectSetting.RightOffset] = (Part.OffsetMax, 0, -1),
        [RectSetting.TopOffset] = (Part.OffsetMax, 1, -1),
        [RectSetting.PivotX] = (Part.Pivot, 0, 1),
        [RectSetting.PivotY] = (Part.Pivot, 1, 1),
        [RectSetting.ScaleX] = (Part.Scale, 0, 1),
        [RectSetting.ScaleY] = (Part.Scale, 1, 1),
        [RectSetting.ScaleZ] = (Part.Scale, 2, 1),
    };

    private enum Part { Size, Position, AnchorMin, AnchorMax, OffsetMin, OffsetMax, Pivot, Scale }

    /// <summary>The element; this one unless another is given.</summary>
    public RectTransform RectTransform
    {
        get => field.OrNull() ?? (RectTransform)Transform;
        set;
    } = null!;

    public float Width { get => this[RectSetting.Width]; set => this[RectSetting.Width] = value; }

    public float Height { get => this[RectSetting.Height]; set => this[RectSetting.Height] = value; }

    public float XOffset { get => this[RectSetting.PosX]; set => this[RectSetting.PosX] = value; }

    public float YOffset { get => this[RectSetting.PosY]; set => this[RectSetting.PosY] = value; }

    public float XAnchorMin { get => this[RectSetting.XAnchorMin]; set => this[RectSetting.XAnchorMin] = value; }

    public float XAnchorMax { get => this[RectSetting.XAnchorMax]; set => this[RectSetting.XAnchorMax] = value; }

    public float YAnchorMin { get => this[RectSetting.YAnchorMin]; set => this[RectSetting.YAnchorMin] = value; }

    public float YAnchorMax { get => this[RectSetting.YAnchorMax]; set => this[RectSetting.YAnchorMax] = value; }

    public float LeftOffset { get => this[RectSetting.LeftOffset]; set => this[RectSetting.LeftOffset] = value; }

    public float BotOffset { get => this[RectSetting.BotOffset]; set => this[RectSetting.BotOffset] = value; }

    /// <summary>How far the right edge is inside of its anchor.</summary>
    public float RightOffset { get => this[RectSetting.RightOffset]; set => this[RectSetting.RightOffset] = value; }

    /// <summary>How far the upper edge is inside of its anchor.</summary>
    public float TopOffset { get => this[RectSetting.TopOffset]; set => this[RectSetting.TopOffset] = value; }

    public float PivotX { get => this[RectSetting.PivotX]; set => this[RectSetting.PivotX] = value; }

    public float PivotY { get => this[RectSetting.PivotY]; set => this[RectSetting.PivotY] = value; }

    public float LocalScaleX { get => this[RectSetting.ScaleX]; set => this[RectSetting.ScaleX] = value; }

    public float LocalScaleY { get => this[RectSetting.ScaleY]; set => this[RectSetting.ScaleY] = value; }

    public float LocalScaleZ { get => this[RectSetting.ScaleZ]; set => this[RectSetting.ScaleZ] = value; }

    public float this[RectSetting setting]
    {
        get
        {
            (Part part, int axis, int sign) = s_settings[setting];
            return Read(part)[axis] * sign;
        }
        set
        {
            (Part part, int axis, int sign) = s_settings[setting];
            Vector3 numbers = Read(part);
            if (numbers[axis] != value * sign)
            {
                numbers[axis] = value * sign;
                Write(part, numbers);
            }
        }
    }

    private Vector3 Read(Part part) => part switch
    {
        Part.Size => new Vector3(RectTransform.SizeDelta, 0),
        Part.Position => new Vector3(RectTransform.AnchoredPosition, 0),
        Part.AnchorMin => new Vector3(RectTransform.AnchorMin, 0),
        Part.AnchorMax => new Vector3(RectTransform.AnchorMax, 0),
        Part.OffsetMin => new Vector3(RectTransform.OffsetMin, 0),
        Part.OffsetMax => new Vector3(RectTransform.OffsetMax, 0),
        Part.Pivot => new Vector3(RectTransform.Pivot, 0),
        _ => RectTransform.LocalScale,
    };

    private void Write(Part part, Vector3 numbers)
    {
        var flat = new Vector2(numbers.X, numbers.Y);
        switch (part)
        {
            case Part.Size:
                RectTransform.SizeDelta = flat;
                break;
            case Part.Position:
                RectTransform.AnchoredPosition = flat;
                break;
            case Part.AnchorMin:
                RectTransform.AnchorMin = flat;
                break;
            case Part.AnchorMax:
                RectTransform.AnchorMax = flat;
                break;
            case Part.OffsetMin:
                RectTransform.OffsetMin = flat;
                break;
            case Part.OffsetMax:
                RectTransform.OffsetMax = flat;
                break;
            case Part.Pivot:
                RectTransform.Pivot = flat;
                break;
            default:
                RectTransform.LocalScale = numbers;
                break;
        }
    }
}
