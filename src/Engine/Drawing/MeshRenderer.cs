namespace Engine;

/// <summary>Draws a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    private static readonly List<MeshRenderer> s_all = [];

    internal static ListView<MeshRenderer> All => new(s_all);

    public Mesh? Mesh { get; set; }

    /// <summary>The same thing as it is drawn from afar, each with the distance from which on it serves.</summary>
    public (float Distance, Mesh Mesh)[] FarMeshes { get; set; } = [];

    /// <summary>A coarse mesh whose flat shadow lies on the road, or null.</summary>
    public Mesh? ShadowMesh { get; set; }

    /// <summary>The height of the ground below, for the shadow.</summary>
    public float GroundHeight { get; set; }

    public Vector3 Tint { get; set; } = Vector3.One;

    /// <summary>1 for solid things; less lets through what is behind.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>How solid the thing is, all in all.</summary>
    internal float Opacity => Alpha * Look.Colour.W;

    internal virtual Mesh? MeshAt(float distance)
    {
        Mesh? mesh = Mesh;
        foreach ((float from, Mesh far) in FarMeshes)
        {
            mesh = distance >= from ? far : mesh;
        }
        return mesh;
    }

    protected internal override void OnEnable() => s_all.Add(this);

    protected internal override void OnDisable() => s_all.Remove(this);
}
