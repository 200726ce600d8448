namespace Corvane.Race.Presentation;

/// <summary>A road as seen from a place beside it.</summary>
/// <param name="Road">Its name.</param>
/// <param name="S">About the distance on it.</param>
/// <param name="Side">-1 if the place lies on its left, 1 on its right.</param>
/// <param name="Height">The height that the road would have here, if it were broader.</param>
/// <param name="Away">Metres to its edge; less than 0 on it.</param>
internal readonly record struct NearRoad(string Road, double S, int Side, float Height, float Away);
