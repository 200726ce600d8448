namespace Engine;

/// <summary>Something flat that takes no light, such as a line or a sprite.</summary>
public abstract class PaintedRenderer : Renderer
{
    private static readonly List<PaintedRenderer> s_all = [];

    internal static ListView<PaintedRenderer> All => new(s_all);

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The atlas that holds the picture when no material has one.</summary>
    internal virtual Atlas? Atlas => null;

    internal static void Reset() => s_all.Clear();

    /// <summary>Adds the shape as it is seen from a place.</summary>
    internal abstract void AddTo(PaintMesh mesh, Vector3 eye);

    protected internal override void OnEnable() => s_all.Add(this);

    protected internal override void OnDisable() => s_all.Remove(this);
}
