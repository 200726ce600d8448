namespace Quillon.Texts;

public sealed class CachedStringFormatFloatTwoArgs(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<float>(format, formatInfo)
{
    public string GetString(float arg0, float arg1) => GetString(arg0, (float?)arg1);
}
