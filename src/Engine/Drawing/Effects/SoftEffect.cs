namespace Engine;

/// <summary>Something without a surface, drawn over what is solid: light, flames, marks on the ground.</summary>
public abstract class SoftEffect : Component
{
    /// <summary>How much a light covers of what lies behind it: it still shows on snow.</summary>
    protected const byte LightCover = 110;

    private static readonly List<SoftEffect> s_all = [];

    internal static ListView<SoftEffect> All => new(s_all);

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>From 0 to 1.</summary>
    public float Strength { get; set; } = 0.5f;

    /// <summary>Beyond this distance it is not drawn.</summary>
    public float CullDistance { get; set; } = 90;

    /// <summary>Adds the shape as it is seen now.</summary>
    internal abstract void AddTo(DynamicMesh mesh, Vector3 eye);

    protected internal override void OnEnable() => s_all.Add(this);

    protected internal override void OnDisable() => s_all.Remove(this);

    /// <summary>The strength, fading towards the cull distance.</summary>
    protected float StrengthAt(float distance) => Strength * Maths.Clamp01(4 * (1 - (distance / CullDistance)));

    protected MeshVertex Point(Vector3 place, float strength, byte cover = LightCover) => new(place, Vector3.UnitY, new Vector3(Colour.R, Colour.G, Colour.B), cover, strength);
}
