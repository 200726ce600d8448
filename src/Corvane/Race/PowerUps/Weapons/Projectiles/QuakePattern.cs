using System.Text.Json;

namespace Corvane.Race.PowerUps;

/// <summary>How the obstacles of a quake may lie: rows across the road, each so many metres after the last one, with a place for every lane from the left.</summary>
public sealed record QuakePattern(float RowSpacing, int[][] ObstacleList);
