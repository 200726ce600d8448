namespace Quillon.Texts;

public sealed class CachedStringFormatInt(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<int>(format, formatInfo)
{
    public string GetString(int value) => GetString(value, null);
}
