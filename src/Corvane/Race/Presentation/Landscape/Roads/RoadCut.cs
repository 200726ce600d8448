namespace Corvane.Race.Presentation;

/// <summary>What a cut across a road shows: where it lies, and what is built there.</summary>
/// <param name="Middle">The place of the road's line.</param>
/// <param name="Across">To the right.</param>
/// <param name="Up">Away from the surface.</param>
/// <param name="Left">How far right of the line the left edge lies.</param>
/// <param name="Right">The same for the right edge.</param>
internal sealed record RoadCut(Vector3 Middle, Vector3 Across, Vector3 Up, float Left, float Right)
{
    /// <summary>From where on a verge may be narrowed, and how broad it usually is from there.</summary>
    public const float VergeStart = 1.1f;
    public const float VergeBreadth = 6.2f;

    /// <summary>Whether karts fly here, over no road at all.</summary>
    public bool IsGap { get; init; }

    public string Surface { get; init; } = "";

    public string Sides { get; init; } = "";

    public bool HasVerge { get; init; }

    /// <summary>Where another road begins on the left, if one does: a place a little under it.</summary>
    public Vector3? MeetsLeft { get; init; }

    public Vector3? MeetsRight { get; init; }

    /// <summary>The verge's breadth as a share of the usual one.</summary>
    public float VergeLeft { get; init; }

    public float VergeRight { get; init; }

    /// <summary>How far below the road the verge's outer edge reaches, so that it ends in the ground.</summary>
    public float DropLeft { get; init; }

    public float DropRight { get; init; }

    /// <summary>How far below the road a bank reaches on which it ends.</summary>
    public float BankDrop => Math.Max(DropLeft, DropRight);

    /// <summary>How far out that bank runs, where a flight begins or ends here.</summary>
    public float BankReach { get; init; }

    /// <summary>The road's direction on the map.</summary>
    public Vector3 Along => Vector3.Normalize(Vector3.Cross(Across, Up) with { Y = 0 });

    public Vector3 Place(float across, float above) => Middle + (Across * across) + (Up * above);

    /// <summary>A place beside the road, so many metres from its edge.</summary>
    public Vector3 Beside(int side, float away) => Place((side < 0 ? Left : Right) + (side * away), 0);

    /// <summary>Whether something can stand on the verge so many metres from the road's edge.</summary>
    public bool HasVergeUpTo(int side, float away) => HasVerge && SideOn(side) is not null && VergeStart + ((side < 0 ? VergeLeft : VergeRight) * VergeBreadth) > away;

    /// <summary>What stands along a side, or null where the road runs on into another or into the air.</summary>
    public string? SideOn(int side) => IsGap || (side < 0 ? MeetsLeft : MeetsRight) is not null ? null : Sides;
}
