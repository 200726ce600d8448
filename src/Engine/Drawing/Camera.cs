namespace Engine;

/// <summary>An eye in the scene. It draws to the window, or into a texture that others show.</summary>
public sealed class Camera : Component
{
    private const string MainTag = "MainCamera";

    private static readonly List<Camera> s_all = [];

    /// <summary>All switched on cameras, in drawing order.</summary>
    public static ListView<Camera> All => new(s_all);

    /// <summary>The camera through which the player sees the world: the one with that tag, or else the first that draws to the window.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (Camera camera in s_all)
            {
                if (camera.TargetTexture == null)
                {
                    if (camera.SceneObject.Tag == MainTag)
                    {
                        return camera;
                    }
                    first ??= camera;
                }
            }
            return first;
        }
    }

    /// <summary>Degrees from bottom to top.</summary>
    public float FieldOfView { get; set; } = 52;

    /// <summary>Sees things equally large at any distance.</summary>
    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float OrthographicSize { get; set; } = 5;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1200;

    /// <summary>Cameras of a lower order draw first.</summary>
    public float Order
    {
        get;
        set
        {
            field = value;
            if (s_all.Remove(this))
            {
                Join();
            }
        }
    }

    public ClearMode ClearMode { get; set; }

    public Colour Background { get; set; } = Colour.Black;

    /// <summary>The layers that the camera sees, a bit for each.</summary>
    public int LayerMask { get; set; } = -1;

    /// <summary>Metres beyond which things of a layer are not drawn; 0 leaves that to the things.</summary>
    public float[] LayerCullDistances { get; set; } = new float[Layers.Count];

    /// <summary>The camera's part of the picture, from 0 to 1.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Shows left and right exchanged.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Where the camera draws instead of the window.</summary>
    public RenderTexture? TargetTexture { get; set; }

    /// <summary>The camera's part of its picture in pixels, from the lower left corner.</summary>
    public Rect PixelRect
    {
        get
        {
            Vector2 size = TargetTexture.OrNull() is { } texture ? new Vector2(texture.Width, texture.Height) : new Vector2(Screen.Width, Screen.Height);
            return Rect.Between(Viewport.Min * size, Viewport.Max * size);
        }
    }

    /// <summary>Width by height of what the camera shows.</summary>
    public float Aspect => PixelRect is { Width: > 0, Height: > 0 } pixels ? pixels.Width / pixels.Height : 1;

    /// <summary>World to the camera's space.</summary>
    public Matrix4x4 View => Matrix4x4.CreateLookAtLeftHanded(Transform.Position, Transform.Position + Transform.Forward, Transform.Up);

    /// <summary>The camera's space to clip space, which runs from -1 to 1 on all axes.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float t = Orthographic ? 1 / OrthographicSize : 1 / MathF.Tan(FieldOfView * Maths.DegreesToRadians / 2), wide = t / Aspect * (IsMirrored ? -1 : 1);
            return Orthographic
                ? new Matrix4x4(wide, 0, 0, 0, 0, t, 0, 0, 0, 0, 2 / (Far - Near), 0, 0, 0, -(Far + Near) / (Far - Near), 1)
                : new Matrix4x4(wide, 0, 0, 0, 0, t, 0, 0, 0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>The field of view for what was made for this one: a picture narrower than the narrowest one meant for it sees as much from left to right as that.</summary>
    public float Widen(float fieldOfView, float narrowestAspect) =>
        2 * MathF.Atan(MathF.Tan(fieldOfView * Maths.DegreesToRadians / 2) * Math.Max(1, narrowestAspect / Aspect)) / Maths.DegreesToRadians;

    /// <summary>Where a place in the world is seen: 0 to 1 from left and bottom of the camera's part of the picture, and how many metres ahead.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        float w = clip.W == 0 ? float.Epsilon : clip.W;
        return new Vector3((clip.X / w / 2) + 0.5f, (clip.Y / w / 2) + 0.5f, seen.Z);
    }

    /// <summary>The place in the world that is seen there, so many metres ahead.</summary>
    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        Matrix4x4 projection = Projection;
        float w = Orthographic ? 1 : viewport.Z;
        Vector2 aside = ((new Vector2(viewport.X, viewport.Y) * 2) - Vector2.One) * w / new Vector2(projection.M11, projection.M22);
        return Transform.Position + (Transform.Right * aside.X) + (Transform.Up * aside.Y) + (Transform.Forward * viewport.Z);
    }

    /// <summary>Where a place in the world is seen: in pixels from the lower left corner of the picture, and how many metres ahead.</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        Vector3 place = WorldToViewport(world);
        return new Vector3(PixelRect.Min + (new Vector2(place.X, place.Y) * PixelRect.Size), place.Z);
    }

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(ScreenToViewport(screen));

    public Vector3 ScreenToViewport(Vector3 screen) => new((new Vector2(screen.X, screen.Y) - PixelRect.Min) / PixelRect.Size, screen.Z);

    /// <summary>The way from the camera through a pixel.</summary>
    public Ray ScreenPointToRay(Vector2 screen)
    {
        Vector3 near = ScreenToWorld(new Vector3(screen, Near)), far = ScreenToWorld(new Vector3(screen, Far));
        return new Ray(near, Maths.Normalise(far - near));
    }

    internal static void Reset() => s_all.Clear();

    /// <summary>Whether the camera looks at things of this object's layer, so far away.</summary>
    internal bool Sees(SceneObject sceneObject, float distance)
    {
        int layer = sceneObject.Layer;
        return (LayerMask & (1 << layer)) != 0 && (LayerCullDistances[layer] <= 0 || distance <= LayerCullDistances[layer]);
    }

    protected internal override void OnEnable() => Join();

    protected internal override void OnDisable() => s_all.Remove(this);

    private void Join()
    {
        int place = s_all.FindIndex(other => other.Order > Order);
        s_all.Insert(place < 0 ? s_all.Count : place, this);
    }
}
