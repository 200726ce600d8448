namespace Quillon;

/// <summary>Two ends with random values between them.</summary>
public record struct RangeProperty(float Min, float Max)
{
    public readonly float NextValue => Rng.Shared.Range(Min, Max);

    public readonly bool WithinRange(float value) => Min <= value && value <= Max;

    public readonly float ClampToRange(float value) => value < Min ? Min : value > Max ? Max : value;

    public readonly bool Validate() => Min <= Max;

    /// <summary>Reads "min max", or one number for both.</summary>
    public static RangeProperty Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is var parts
        ? new RangeProperty(Number(parts[0]), Number(parts[^1])) : default;

    private static float Number(string text) => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
}
