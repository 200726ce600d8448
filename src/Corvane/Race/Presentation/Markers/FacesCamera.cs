namespace Corvane.Race.Presentation;

/// <summary>
/// Turns a canvas in the world towards the player and keeps it as large as if it lay on the screen, until it is far away.
/// It belongs to the road: towards the columns of the race display at both sides it disappears.
/// </summary>
[ExecutionOrder(FrameOrder.Plates)]
public sealed class FacesCamera : Component
{
    /// <summary>How wide the columns of the race display are, in units of the interface, and over how many the plate fades before them.</summary>
    private const float Column = 316;
    private const float FadeUnits = 40;

    private readonly float m_shrinkFrom = 35;
    private readonly float m_hideFrom = 90;
    private readonly float m_width = 204;

    /// <summary>Until its first frame is over, nobody knows how large it is.</summary>
    protected override void OnEnable() => Transform.LocalScale = default;

    protected override void LateUpdate()
    {
        if (Camera.Main is not { } camera)
        {
            return;
        }
        Transform eye = camera.Transform;
        Vector3 way = Transform.Position - eye.Position;
        float depth = Vector3.Dot(way, eye.Forward), pixelsPerUnit = Math.Min(Screen.Width / 1920f, Screen.Height / 1080f);
        Transform.Rotation = eye.Rotation;
        if (depth <= 0 || depth >= m_hideFrom)
        {
            Transform.LocalScale = default;
            return;
        }
        float unit = 2 * MathF.Tan(camera.FieldOfView * Maths.DegreesToRadians / 2) * pixelsPerUnit / Screen.Height;
        float fromMiddle = Math.Abs(Vector3.Dot(way, eye.Right)) / (unit * depth), room = (Screen.Width / pixelsPerUnit / 2) - Column - (m_width / 2);
        Transform.LocalScale = new Vector3(unit * Math.Min(depth, m_shrinkFrom) * Maths.Clamp01((room - fromMiddle) / FadeUnits));
    }
}
