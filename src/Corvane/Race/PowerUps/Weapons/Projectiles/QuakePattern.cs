namespace Corvane.Race.PowerUps;

/// <summary>How the obstacles of a quake may lie.</summary>
public sealed class QuakePattern
{
    /// <summary>Metres from one row to the next.</summary>
    public float RowSpacing;

    /// <summary>Rows across the road, with a place for every lane from the left.</summary>
    public int[][] ObstacleList = [];
}
