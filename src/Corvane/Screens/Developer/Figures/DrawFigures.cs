namespace Corvane.Screens.Developer;

/// <summary>What drawing the last frame took.</summary>
/// <param name="Wait">For the card to finish the picture before.</param>
/// <param name="World">To draw the world.</param>
/// <param name="Interface">To draw what lies over it.</param>
/// <param name="Card">For the card to do both, beside the game.</param>
/// <param name="Triangles">Of the world.</param>
public readonly record struct DrawFigures(TimeSpan Wait, TimeSpan World, TimeSpan Interface, TimeSpan Card, int Triangles);
