namespace Corvane.Race.Presentation;

/// <summary>Exchanges a colour of a model, in all its shades, for another one.</summary>
internal readonly record struct Repaint(Vector3 From, Vector3 To)
{
    private const float Alike = 7;

    /// <summary>The colour as it is with the exchange; its parts run to 255.</summary>
    public Vector3 Apply(Vector3 colour)
    {
        float shade = Math.Max(colour.X, Math.Max(colour.Y, colour.Z)) / Math.Max(From.X, Math.Max(From.Y, From.Z));
        return Vector3.Distance(colour, From * shade) < Alike ? Vector3.Min(To * shade, new Vector3(255)) : colour;
    }
}
