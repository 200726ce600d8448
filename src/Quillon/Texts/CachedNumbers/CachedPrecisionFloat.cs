using System.Globalization;

namespace Quillon.Texts;

/// <summary>A number with so many digits after the point, cut, not rounded.</summary>
public sealed class CachedPrecisionFloat(int precision) : CachedNumber<float>
{
    protected override string Format(float value)
    {
        float scale = MathF.Pow(10, precision), moved = value * scale;
        int cut = float.IsFinite(moved) ? (int)moved : int.MinValue;
        return (cut / (decimal)scale).ToString("F" + precision, CultureInfo.InvariantCulture);
    }
}
