using System.Globalization;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>The room in which the window of figures lies: gives it one of several sizes and places, or any size, and keeps it inside.</summary>
public sealed class WindowPresets : Component
{
    private const float SizeStep = 0.1f;

    /// <summary>Width and height, and the way from the left and from the top, as shares of the room. The first stands for free sizing.</summary>
    private readonly List<Vector4> m_presets = [default, new(0.5f, 0.3f, 1, 1), new(1, 0.3f, 1, 1)];

    /// <summary>The units that the title or a column needs, however narrow the room is.</summary>
    private readonly float m_leastWidth;

    /// <summary>It hangs by its upper left corner.</summary>
    private readonly RectTransform m_window = null!;
    private Vector2 m_size;
    private Vector2 m_place;
    private int m_index;
    private int m_columns = 1;

    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> IsFree { get; } = new();

    private RectTransform Room => (RectTransform)Transform;

    public void Action_Next() => Select((m_index + 1) % m_presets.Count);

    /// <summary>Keeps the size and place that the window has.</summary>
    public void Action_Add()
    {
        m_presets.Add(new Vector4(m_size, m_place.X, m_place.Y));
        Select(m_presets.Count - 1);
    }

    public void Action_Remove()
    {
        if (m_index > 0)
        {
            m_presets.RemoveAt(m_index);
            Select(m_index - 1);
        }
    }

    public void Action_Widen(int steps) => Resize(new Vector2(steps, 0));

    public void Action_Heighten(int steps) => Resize(new Vector2(0, steps));

    public void Move(Vector2 pixels)
    {
        m_place += new Vector2(pixels.X, -pixels.Y) / Room.ScreenRect.Size;
        Fit();
    }

    /// <summary>Makes what is in the window larger or smaller, not the window.</summary>
    public void SetScale(float scale)
    {
        m_window.LocalScale = new Vector3(scale);
        Fit();
    }

    /// <summary>Makes the window wide enough for so many columns, as far as the room allows.</summary>
    public void SetColumns(int columns)
    {
        m_columns = columns;
        Fit();
    }

    /// <summary>The window begins as the scene has laid it out, which is one more preset.</summary>
    protected override void Start()
    {
        (m_size, m_place) = (m_window.SizeDelta / Room.Rect.Size, Vector2.Abs(m_window.AnchoredPosition) / Room.Rect.Size);
        Action_Add();
    }

    protected override void OnResized() => Fit();

    private void Select(int index)
    {
        (m_index, IsFree.Value) = (index, index == 0);
        if (index > 0)
        {
            Vector4 preset = m_presets[index];
            (m_size, m_place) = (new Vector2(preset.X, preset.Y), new Vector2(preset.Z, preset.W));
        }
        Fit();
    }

    private void Resize(Vector2 steps)
    {
        m_size = Vector2.Clamp(m_size + (steps * SizeStep), new Vector2(SizeStep), Vector2.One);
        Fit();
    }

    private void Fit()
    {
        Label.Value = string.Create(CultureInfo.InvariantCulture, $"{(m_index == 0 ? "Free size" : $"Size {m_index}")}: {m_size.X:0.0#} × {m_size.Y:0.0#}");
        Vector2 room = Room.Rect.Size;
        if (m_size == default || room.X <= 0 || room.Y <= 0)
        {
            return;
        }
        float scale = m_window.LocalScale.X;
        var size = Vector2.Clamp(m_size * room, new Vector2(Math.Min(m_leastWidth * m_columns * scale, room.X), 0), room);
        m_place = Vector2.Clamp(m_place, default, Vector2.One - (size / room));
        (m_window.SizeDelta, m_window.AnchoredPosition) = (size / scale, new Vector2(m_place.X, -m_place.Y) * room);
    }
}
