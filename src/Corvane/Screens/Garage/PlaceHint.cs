namespace Corvane.Screens.Garage;

/// <summary>Points at the place of a team or set that is about to change, and tells what happens to what is there.</summary>
public sealed class PlaceHint : Component
{
    private readonly TextFitter m_bubble = null!;
    private readonly Transform m_tail = null!;

    public Bindable<string> Text { get; } = new("");

    /// <summary>The text stands over the place, as far as there is room beside it.</summary>
    public void PointAt(RectTransform place, string text)
    {
        Text.Value = text;
        Rect room = ((RectTransform)Transform).Rect;
        float target = Transform.InverseTransformPoint(place.TransformPoint(new Vector3(place.Rect.Centre, 0))).X, way = Math.Max(0, (room.Size.X - m_bubble.PreferredSize(0)) / 2);
        m_bubble.Transform.LocalPosition = m_bubble.Transform.LocalPosition with { X = Math.Clamp(target, room.Centre.X - way, room.Centre.X + way) };
        m_tail.LocalPosition = m_tail.LocalPosition with { X = target };
    }
}
