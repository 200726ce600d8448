namespace Quillon.Texts;

public sealed class CachedFormattedInt(string format = "n0") : CachedFormatted<int>(format);
