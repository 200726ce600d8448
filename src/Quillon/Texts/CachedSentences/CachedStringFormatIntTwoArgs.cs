namespace Quillon.Texts;

public sealed class CachedStringFormatIntTwoArgs(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<int>(format, formatInfo)
{
    public string GetString(int arg0, int arg1) => GetString(arg0, (int?)arg1);
}
