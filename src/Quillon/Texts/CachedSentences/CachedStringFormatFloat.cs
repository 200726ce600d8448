namespace Quillon.Texts;

public sealed class CachedStringFormatFloat(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<float>(format, formatInfo)
{
    public string GetString(float value) => GetString(value, null);
}
