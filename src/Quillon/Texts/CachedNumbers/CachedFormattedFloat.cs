namespace Quillon.Texts;

public sealed class CachedFormattedFloat(string format = "n0") : CachedFormatted<float>(format);
