namespace Engine;

/// <summary>An eye in the scene.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> s_all = [];

    /// <summary>All switched on cameras, in drawing order.</summary>
    public static IReadOnlyList<Camera> All => s_all;

    /// <summary>The first camera, through which the world is seen, or null.</summary>
    public static Camera? Main => s_all.Count > 0 ? s_all[0] : null;

    /// <summary>Degrees from bottom to top.</summary>
    public float FieldOfView { get; set; } = 52;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1200;

    /// <summary>Width by height of the picture.</summary>
    public float Aspect { get; internal set; } = 16f / 9;

    /// <summary>World to the camera's space.</summary>
    public Matrix4x4 View => Matrix4x4.CreateLookAtLeftHanded(Transform.Position, Transform.Position + Transform.Forward, Transform.Up);

    /// <summary>The camera's space to clip space, which runs from -1 to 1 on all axes.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float t = 1 / MathF.Tan(FieldOfView * Maths.DegreesToRadians / 2);
            return new Matrix4x4(t / Aspect, 0, 0, 0, 0, t, 0, 0, 0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>Where a place in the world is seen: 0 to 1 from left and bottom, and how many metres ahead.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        Vector4 clip = Vector4.Transform(new Vector4(world, 1), View * Projection);
        return new Vector3((clip.X / clip.W / 2) + 0.5f, (clip.Y / clip.W / 2) + 0.5f, clip.W);
    }

    protected internal override void OnEnable() => s_all.Add(this);

    protected internal override void OnDisable() => s_all.Remove(this);
}
