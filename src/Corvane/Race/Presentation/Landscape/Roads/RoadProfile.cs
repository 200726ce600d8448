namespace Corvane.Race.Presentation;

/// <summary>A point of the outline of what stands along a road, as a cut across the road shows it.</summary>
/// <param name="Beyond">Metres beyond the outer line.</param>
/// <param name="Height">Above the road.</param>
/// <param name="Out">How much the surface faces outwards here.</param>
/// <param name="Up">How much it faces upwards.</param>
internal readonly record struct RoadProfile(float Beyond, float Height, float Out, float Up)
{
    /// <summary>How far beyond its outer line a bridge's slab reaches, and how thick it is.</summary>
    public const float SlabEdge = 0.95f;
    public const float SlabThickness = 0.7f;

    /// <summary>The edge of a bridge without a kerb, and below a kerb.</summary>
    public static readonly RoadProfile[] Deck = [new(0.35f, 0, 0, 1), new(SlabEdge, 0, 0.4f, 1), new(SlabEdge, -SlabThickness, 1, -0.2f)];
    public static readonly RoadProfile[] Slab = [new(1, 0.1f, 1, 0), new(SlabEdge, -SlabThickness, 1, -0.2f)];

    private static readonly RoadProfile[] s_kerb = [new(0.35f, 0, -1, 0.1f), new(0.42f, 0.17f, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(0.92f, 0.24f, 0.3f, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    private static readonly RoadProfile[] s_coarseKerb = [new(0.35f, 0, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    private static readonly RoadProfile[] s_wall = [new(0.35f, 0, -1, 0), new(0.38f, 0.95f, -1, 0.3f), new(0.48f, 1.05f, 0, 1), new(0.78f, 1.05f, 0, 1), new(0.88f, 0.95f, 1, 0.3f), new(0.95f, -0.4f, 1, 0)];
    private static readonly RoadProfile[] s_rail = [new(0.52f, 0.55f, -1, -0.4f), new(0.5f, 0.85f, -1, 0.4f), new(0.62f, 0.9f, 0, 1), new(0.66f, 0.55f, 1, 0)];
    private static readonly RoadProfile[] s_verge = [new(1.02f, 0.06f, 0, 1), new(2.6f, 0.02f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];
    private static readonly RoadProfile[] s_coarseVerge = [new(1.02f, 0.06f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];

    /// <summary>The outline of what a course file calls so.</summary>
    public static RoadProfile[] Of(string side, RoadGrade grade) => side switch { "wall" => s_wall, "rail" => s_rail, "open" => Deck, _ => grade == RoadGrade.Fine ? s_kerb : s_coarseKerb };

    public static RoadProfile[] OfVerge(RoadGrade grade) => grade == RoadGrade.Fine ? s_verge : s_coarseVerge;
}
