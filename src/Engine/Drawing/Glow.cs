namespace Engine;

/// <summary>A soft light: a halo that faces the eye, or a disc that lies flat on the ground.</summary>
public sealed class Glow : Component
{
    private static readonly List<Glow> s_all = [];

    internal static IReadOnlyList<Glow> All => s_all;

    public Colour Colour { get; set; } = Colour.White;

    public float Radius { get; set; } = 1;

    /// <summary>How bright its middle is, from 0 to 1.</summary>
    public float Strength { get; set; } = 0.5f;

    /// <summary>Lies in the object's own plane.</summary>
    public bool Flat { get; set; }

    /// <summary>The share of its strength that comes and goes many times a second.</summary>
    public float Flicker { get; set; }

    /// <summary>Beyond this distance it is not drawn.</summary>
    public float CullDistance { get; set; } = 90;

    protected internal override void OnEnable() => s_all.Add(this);

    protected internal override void OnDisable() => s_all.Remove(this);
}
