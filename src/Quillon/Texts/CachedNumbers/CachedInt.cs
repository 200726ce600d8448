using System.Globalization;

namespace Quillon.Texts;

/// <summary>Plain digits.</summary>
public sealed class CachedInt : CachedNumber<int>
{
    protected override string Format(int value) => value.ToString(CultureInfo.InvariantCulture);
}
