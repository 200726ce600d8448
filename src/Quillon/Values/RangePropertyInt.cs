namespace Quillon;

/// <summary>The same with whole numbers; both ends can come out.</summary>
public record struct RangePropertyInt(int Min, int Max)
{
    public readonly int NextValue => Rng.Shared.Range(Min, Max + 1);

    public readonly bool WithinRange(int value) => Min <= value && value <= Max;

    public readonly int ClampToRange(int value) => value < Min ? Min : value > Max ? Max : value;

    public readonly bool Validate() => Min <= Max;

    public static RangePropertyInt Parse(string text) => RangeProperty.Parse(text) is var range ? new RangePropertyInt((int)range.Min, (int)range.Max) : default;
}
