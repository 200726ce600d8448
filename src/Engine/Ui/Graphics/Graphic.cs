namespace Engine;

/// <summary>Something that an interface element shows. It builds its triangles when it has changed, and keeps them until then.</summary>
public abstract class Graphic : Component
{
    private readonly UiMesh m_mesh = new();
    private bool m_isDirty = true;
    private float m_builtFor;
    private int m_builtAfter;

    public Colour Colour
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                SetDirty();
            }
        }
    } = Colour.White;

    /// <summary>Changes the look of the whole graphic, for instance while it is switched off; null leaves it as it is.</summary>
    public Material? Material
    {
        get;
        set
        {
            if (!ReferenceEquals(field, value))
            {
                field = value;
                SetDirty();
            }
        }
    }

    /// <summary>Whether the pointer meets it.</summary>
    public bool RaycastTarget { get; set; } = true;

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The element's rectangle in its own space.</summary>
    public Rect Rect => RectTransform.Rect;

    /// <summary>What the graphic may cover on the screen, in pixels; outlines and leaning letters stand out of the rectangle.</summary>
    internal Rect ScreenBounds
    {
        get
        {
            Rect rect = RectTransform.ScreenRect;
            return IsWider ? rect.Inside(new Vector4(-rect.Height)) : rect;
        }
    }

    /// <summary>A picture that lies in no atlas, or null.</summary>
    internal virtual Texture? OwnTexture => null;

    /// <summary>Whether the graphic may show something outside of its rectangle.</summary>
    protected virtual bool IsWider => false;

    /// <summary>How many pixels a unit has on the screen.</summary>
    protected float PixelsPerUnit => RectTransform.Canvas?.ScaleFactor ?? 1;

    /// <summary>Lets the graphic be built anew before the next picture.</summary>
    public void SetDirty()
    {
        m_isDirty = true;
        RectTransform.Canvas?.SetDirty();
    }

    /// <summary>Adds the graphic to its canvas's triangles.</summary>
    /// <param name="canvas">Gets the triangles.</param>
    /// <param name="opacity">That of all groups above.</param>
    /// <param name="toCanvas">Takes places in the world to those of the canvas's triangles.</param>
    internal void AddTo(UiMesh canvas, float opacity, in Matrix4x4 toCanvas)
    {
        if (m_isDirty || m_builtFor != PixelsPerUnit || m_builtAfter != Atlas.AllRestarts)
        {
            Build();
        }
        Matrix4x4 place = Transform.LocalToWorld * toCanvas;
        float scale = new Vector2(place.M11, place.M12).Length();
        int first = canvas.Vertices.Count;
        foreach (UiVertex vertex in m_mesh.Vertices)
        {
            canvas.Vertices.Add(vertex with
            {
                Position = Vector2.Transform(vertex.Position, place),
                Colour = Fade(vertex.Colour, opacity),
                Second = Fade(vertex.Second, opacity),
                Look = vertex.Look * scale,
            });
        }
        foreach (int index in m_mesh.Indices)
        {
            canvas.Indices.Add(first + index);
        }
    }

    /// <summary>Makes the triangles in the rectangle's own units.</summary>
    protected abstract void Populate(UiMesh mesh);

    protected internal override void OnEnable()
    {
        RectTransform.FindCanvas();
        SetDirty();
    }

    protected internal override void OnDisable() => RectTransform.Canvas?.SetDirty();

    protected internal override void OnResized() => SetDirty();

    private void Build()
    {
        (m_isDirty, m_builtFor, m_builtAfter) = (false, PixelsPerUnit, Atlas.AllRestarts);
        m_mesh.Clear();
        World.Run(this, static graphic => graphic.Populate(graphic.m_mesh), nameof(Populate));
        foreach (Component component in SceneObject.Components)
        {
            if (component is IMeshModifier)
            {
                World.Run(component, modifier => ((IMeshModifier)modifier).ModifyMesh(m_mesh), nameof(IMeshModifier.ModifyMesh));
            }
        }
        if (Material.OrNull() is { } material)
        {
            m_mesh.TakeOn(material);
        }
    }

    private static uint Fade(uint colour, float opacity) =>
        opacity >= 1 ? colour : (colour & 0xFFFFFF) | ((uint)((colour >> 24) * opacity) << 24);
}
