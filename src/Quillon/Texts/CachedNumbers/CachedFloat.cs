using System.Globalization;

namespace Quillon.Texts;

public sealed class CachedFloat : CachedNumber<float>
{
    protected override string Format(float value) => value.ToString(CultureInfo.InvariantCulture);
}
