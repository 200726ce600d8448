namespace Engine;

/// <summary>Where a canvas stands.</summary>
public enum CanvasMode
{
    /// <summary>Over the picture, as large as it.</summary>
    Overlay,

    /// <summary>In the world, where its object is; the main camera sees it, and nothing hides it.</summary>
    World,

    /// <summary>In the world before a camera of its own, as large as what that one sees.</summary>
    Camera,
}

/// <summary>Shows interface elements. Over the picture its units are those of the reference size, the whole of which fits unless it is told otherwise.</summary>
public sealed class Canvas : Component
{
    /// <summary>Enough for all atlases to grow to their full size. What is too much even then is not to keep the game from going on.</summary>
    private const int MostPasses = 8;

    private static readonly List<Canvas> s_all = [];

    private static readonly Rect s_everywhere = new(-1e9f, -1e9f, 2e9f, 2e9f);

    /// <summary>Whether one has come or gone since the last picture, or the window has lost what it showed.</summary>
    private static bool s_areOthers;

    private int m_builtAfter;

    /// <summary>World to the space of the triangles: the canvas's own one if it stands in the world.</summary>
    private Matrix4x4 m_place = Matrix4x4.Identity;

    public CanvasMode Mode { get; set; }

    /// <summary>Sees a canvas of that mode; without it the canvas lies over the picture.</summary>
    public Camera? WorldCamera { get; set; }

    /// <summary>Metres from that camera.</summary>
    public float PlaneDistance { get; set; } = 10;

    /// <summary>The size in units for which the canvas was made.</summary>
    public Vector2 ReferenceSize { get; set; } = new(1920, 1080);

    public ScreenMatchMode ScreenMatchMode { get; set; } = ScreenMatchMode.Expand;

    /// <summary>For the mode of that name: 0 fits the width, 1 the height.</summary>
    public float MatchWidthOrHeight { get; set; }

    /// <summary>The share of the window into which the reference size is fitted; edges that something covers may be left out.</summary>
    public Vector2 FittedShare { get; set; } = Vector2.One;

    /// <summary>Canvases of a higher order lie above and are touched first.</summary>
    public int Order { get; set; }

    /// <summary>Decides before the order.</summary>
    public SortingLayer SortingLayer { get; set; }

    /// <summary>Pixels in a unit.</summary>
    public float ScaleFactor { get; private set; } = 1;

    /// <summary>All that show something, lowest first.</summary>
    internal static ListView<Canvas> All => new(s_all);

    internal RectTransform Root => (RectTransform)Transform;

    /// <summary>What is to be drawn; filled anew when something has changed.</summary>
    internal UiMesh Mesh { get; } = new();

    internal bool IsDirty { get; private set; } = true;

    /// <summary>Whether places in the canvas are places in the world, not pixels.</summary>
    internal bool IsInWorld => Mode == CanvasMode.World || (Mode == CanvasMode.Camera && WorldCamera != null);

    private Camera? SeenBy => Mode == CanvasMode.Camera ? WorldCamera.OrNull() : Camera.Main;

    /// <summary>Whether the interface looks different from the last picture of it.</summary>
    public static bool HaveChanged => s_areOthers || s_all.Exists(static canvas => canvas.NeedsBuild || canvas.Mesh.Batches.Exists(static batch => batch.Texture is VideoTexture { IsNextDue: true }));

    /// <summary>As long as a canvas in the world has no size, nobody sees it and its places cannot be told.</summary>
    private bool NeedsBuild => (IsDirty || m_builtAfter != Atlas.AllRestarts) && (!IsInWorld || Root.LossyScale.Y != 0);

    /// <summary>Fits all canvases to the picture and lays out what they show.</summary>
    public static void FitAll()
    {
        foreach (Canvas canvas in s_all)
        {
            canvas.Fit();
        }
        LayoutPass.Run();
    }

    internal static void Redraw() => s_areOthers = true;

    internal void SetDirty() => IsDirty = true;

    /// <summary>The place in the canvas's plane that is seen at a pixel, as a place in the world.</summary>
    internal Vector3 PointAt(Vector2 pixel)
    {
        if (!IsInWorld || SeenBy is not { } camera)
        {
            return new Vector3(pixel, 0);
        }
        Ray way = camera.ScreenPointToRay(pixel);
        float towards = Vector3.Dot(way.Direction, Root.Forward);
        return towards == 0 ? way.Origin : way.PointAt(Vector3.Dot(Root.Position - way.Origin, Root.Forward) / towards);
    }

    internal static void Reset()
    {
        s_all.Clear();
        LayoutPass.Reset();
    }

    /// <summary>Builds what has changed, to be drawn now.</summary>
    internal static void BuildAll()
    {
        s_areOthers = false;
        s_all.Sort(static (a, b) => (a.SortingLayer.Place, a.Order, a.InstanceId).CompareTo((b.SortingLayer.Place, b.Order, b.InstanceId)));
        for (int pass = 0, restarts = -1; pass < MostPasses && restarts != Atlas.AllRestarts; pass++)
        {
            restarts = Atlas.AllRestarts;                                   // what was built before an atlas began anew is built again
            foreach (Canvas canvas in s_all)
            {
                if (canvas.NeedsBuild)
                {
                    canvas.Build();
                }
            }
        }
    }

    /// <summary>Takes the triangles to clip space, and says how many pixels one of their units has.</summary>
    internal (Matrix4x4 ToClip, float Pixels) SeenIn(int width, int height)
    {
        if (!IsInWorld)
        {
            return (new Matrix4x4(2f / width, 0, 0, 0, 0, 2f / height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1), 1);
        }
        if (SeenBy is not { IsActiveAndEnabled: true } camera)
        {
            return (default, 0);
        }
        Rect part = camera.Viewport;
        Vector2 middle = (part.Centre * 2) - Vector2.One;
        Matrix4x4 projection = camera.Projection, seen = Root.LocalToWorld * camera.View * projection;
        return (seen * new Matrix4x4(part.Width, 0, 0, 0, 0, part.Height, 0, 0, 0, 0, 1, 0, middle.X, middle.Y, 0, 1), Root.LossyScale.Y * projection.M22 * part.Height * height / 2 / Math.Max(seen.M44, camera.Near));
    }

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        Redraw();
        Root.FindCanvas();
        Fit();
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        Redraw();
    }

    /// <summary>Lays the canvas over the picture, so that a place in it in the world is a pixel.</summary>
    private void Fit()
    {
        if (Mode == CanvasMode.World)
        {
            return;
        }
        Vector2 screen = IsInWorld ? WorldCamera!.PixelRect.Size : new Vector2(Screen.Width, Screen.Height);
        ScaleFactor = 1 / UnitsPerPixel(screen * FittedShare);
        Vector2 size = screen / ScaleFactor;
        if (IsInWorld)
        {
            FitTo(WorldCamera!, size);
        }
        else if (Root.SizeDelta != size || Root.LocalScale.X != ScaleFactor)
        {
            Root.Place(new RectPlacement(default, default, new Vector2(0.5f), size, screen / 2));
            Root.LocalScale = new Vector3(ScaleFactor, ScaleFactor, 1);
        }
    }

    private float UnitsPerPixel(Vector2 screen)
    {
        (float width, float height) = (ReferenceSize.X / screen.X, ReferenceSize.Y / screen.Y);
        return ScreenMatchMode switch
        {
            ScreenMatchMode.Expand => Math.Max(width, height),
            ScreenMatchMode.Shrink => Math.Min(width, height),
            _ => MathF.Log2(float.Lerp(float.Exp2(width), float.Exp2(height), Maths.Clamp01(MatchWidthOrHeight))),
        };
    }

    private void FitTo(Camera camera, Vector2 size)
    {
        float height = 2 * (camera.Orthographic ? camera.OrthographicSize : PlaneDistance * MathF.Tan(camera.FieldOfView * Maths.DegreesToRadians / 2)), scale = height / size.Y;
        if (Root.SizeDelta != size || Root.LocalScale.X != scale)
        {
            Root.Place(new RectPlacement(default, default, new Vector2(0.5f), size, default));
            Root.LocalScale = new Vector3(scale);
        }
        Vector3 place = camera.Transform.Position + (camera.Transform.Forward * PlaneDistance);
        if (Root.Position != place || Root.Rotation != camera.Transform.Rotation)
        {
            Root.SetPositionAndRotation(place, camera.Transform.Rotation);
        }
    }

    private void Build()
    {
        m_builtAfter = Atlas.AllRestarts;
        Mesh.Clear();
        m_place = IsInWorld && Matrix4x4.Invert(Root.LocalToWorld, out Matrix4x4 inverse) ? inverse : Matrix4x4.Identity;
        Collect(Root, 1, IsInWorld ? s_everywhere : new Rect(0, 0, Screen.Width, Screen.Height));
        Mesh.EndBatch(MaskStep.None);
        IsDirty = false;
    }

    /// <summary>Adds an element and all below it, as far as they lie in a part of the picture.</summary>
    private void Collect(Transform element, float opacity, Rect window)
    {
        SceneObject sceneObject = element.SceneObject;
        if (!sceneObject.ActiveSelf)
        {
            return;
        }
        if (sceneObject.GetComponent<CanvasGroup>() is { Enabled: true } group)
        {
            opacity *= group.Alpha;
        }
        if (opacity <= 0)
        {
            return;
        }
        if (sceneObject.GetComponent<Mask>() is { Enabled: true } mask && sceneObject.GetComponent<Graphic>() is { } shape)
        {
            CollectMasked(element, mask, shape, opacity, window);
            return;
        }
        AddGraphics(sceneObject, opacity, window);
        foreach (Transform child in element.Children)
        {
            Collect(child, opacity, window);
        }
    }

    /// <summary>The mask's shape goes into the stencil before what it holds, and out of it again afterwards.</summary>
    private void CollectMasked(Transform element, Mask mask, Graphic shape, float opacity, Rect window)
    {
        window = window.Common(shape.ScreenBounds);
        if (window.Width <= 0 || window.Height <= 0)
        {
            return;
        }
        if (mask.ShowGraphic)
        {
            AddGraphics(element.SceneObject, opacity, window);
        }
        Mesh.EndBatch(MaskStep.None);
        shape.AddTo(Mesh, 1, m_place);
        Mesh.EndBatch(MaskStep.Enter);
        foreach (Transform child in element.Children)
        {
            Collect(child, opacity, window);
        }
        Mesh.EndBatch(MaskStep.None);
        shape.AddTo(Mesh, 1, m_place);
        Mesh.EndBatch(MaskStep.Leave);
    }

    private void AddGraphics(SceneObject sceneObject, float opacity, Rect window)
    {
        foreach (Component component in sceneObject.Components)
        {
            if (component is Graphic { Enabled: true, Colour.A: > 0 } graphic && graphic.ScreenBounds.Overlaps(window))
            {
                AddGraphic(graphic, opacity);
            }
        }
    }

    private void AddGraphic(Graphic graphic, float opacity)
    {
        if (graphic is Image { IsAroundMask: true })
        {
            Mesh.EndBatch(MaskStep.None);
            graphic.AddTo(Mesh, opacity, m_place);
            Mesh.EndBatch(MaskStep.Around);
            return;
        }
        if (graphic.OwnTexture.OrNull() is not { } texture)
        {
            graphic.AddTo(Mesh, opacity, m_place);
            return;
        }
        Mesh.EndBatch(MaskStep.None);
        graphic.AddTo(Mesh, opacity, m_place);
        Mesh.EndBatch(MaskStep.None, texture);
    }
}

/// <summary>Dims or blocks a whole branch of the interface.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                (Transform as RectTransform)?.Canvas?.SetDirty();
            }
        }
    } = 1;

    /// <summary>Whether controls in it react.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer meets what is in it.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Whether groups above count as well.</summary>
    public bool IgnoreParentGroups { get; set; }

    /// <summary>Asks all groups at and above an object.</summary>
    public static bool Allows(SceneObject sceneObject, Func<CanvasGroup, bool> question)
    {
        for (SceneObject? o = sceneObject; o is not null; o = o.Transform.Parent?.SceneObject)
        {
            if (o.GetComponent<CanvasGroup>() is { Enabled: true } group)
            {
                if (!question(group))
                {
                    return false;
                }
                if (group.IgnoreParentGroups)
                {
                    return true;
                }
            }
        }
        return true;
    }
}
