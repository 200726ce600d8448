using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Keeps pointers over what they point to, or at the edge of their bounds, with an arrow that shows the way.</summary>
[ExecutionOrder(FrameOrder.Markers)]
public sealed class OffScreenPointers : Component
{
    private readonly Vector3 m_labelOffset;
    private readonly Vector3 m_targetOffset;
    private readonly float m_minDistance = 1;
    private readonly float m_maxDistance = 500;
    private readonly bool m_showLabelWhenWithinBounds = true;
    private readonly RectTransform m_bounds = null!;
    private readonly List<OffScreenPointer> m_pointers = [];

    public IList<OffScreenPointer> Pointers => m_pointers;

    public ScreenEdge GetScreenEdge(Vector2 pixel)
    {
        Rect bounds = m_bounds.ScreenRect;
        bool isLeft = pixel.X < bounds.Min.X, isRight = pixel.X > bounds.Max.X;
        return pixel.Y > bounds.Max.Y ? isLeft ? ScreenEdge.TopLeft : isRight ? ScreenEdge.TopRight : ScreenEdge.Top
            : pixel.Y < bounds.Min.Y ? isLeft ? ScreenEdge.BottomLeft : isRight ? ScreenEdge.BottomRight : ScreenEdge.Bottom
            : isLeft ? ScreenEdge.Left : isRight ? ScreenEdge.Right : ScreenEdge.None;
    }

    protected override void LateUpdate()
    {
        if (Camera.Main is { } camera)
        {
            foreach (OffScreenPointer pointer in m_pointers)
            {
                UpdatePointer(pointer, camera);
            }
        }
    }

    private void UpdatePointer(OffScreenPointer pointer, Camera camera)
    {
        if (pointer.Target.OrNull() is not { } target || pointer.Disabled)
        {
            pointer.SceneObject.SetActive(false);
            return;
        }
        Vector3 place = target.TransformPoint(m_labelOffset);
        float distance = Maths.InverseLerp(m_minDistance, m_maxDistance, Vector3.Distance(place, camera.Transform.Position));
        pointer.SetNormalizedDistance(distance);
        Vector3 aim = UIUtils.ProjectToFrontPlaneish(camera, out bool isBehind, target.Position + m_targetOffset);
        ScreenEdge edge = GetScreenEdge(new Vector2(aim.X, aim.Y));
        pointer.SetScreenEdge(edge);
        bool isOutside = edge != ScreenEdge.None || isBehind, isShown = distance is > 0 and < 1 && (isOutside || m_showLabelWhenWithinBounds);
        pointer.SceneObject.SetActive(isShown);
        if (!isShown)
        {
            return;
        }
        Vector2 pixel = PlaceFor(place, camera, pointer.Panel.ScreenRect.Size / 2);
        pointer.Transform.Position = new Vector3(pixel, 0);
        pointer.Arrow.OrNull()?.SceneObject.SetActive(isOutside);
        if (isOutside)
        {
            pointer.SetRotation(MathF.Atan2(aim.Y - pixel.Y, aim.X - pixel.X) * Maths.RadiansToDegrees);
        }
    }

    /// <summary>Where the place is seen; one that is not is brought to the picture's edge, and all are kept within the bounds.</summary>
    private Vector2 PlaceFor(Vector3 place, Camera camera, Vector2 half)
    {
        Vector3 seen = UIUtils.ProjectToFrontPlaneish(camera, out bool isBehind, place);
        var pixel = new Vector2(seen.X, seen.Y);
        Rect picture = camera.PixelRect;
        if (isBehind || !picture.Contains(pixel))
        {
            Vector2 way = pixel - picture.Centre;
            float length = Math.Min(picture.Width / 2 / Math.Max(Math.Abs(way.X), 1e-5f), picture.Height / 2 / Math.Max(Math.Abs(way.Y), 1e-5f));
            pixel = way.Length() < 1e-5f ? new Vector2(picture.Centre.X, 0) : picture.Centre + (way * length);
        }
        Rect bounds = m_bounds.ScreenRect;
        return Vector2.Min(Vector2.Max(pixel, bounds.Min + half), bounds.Max - half);
    }
}
