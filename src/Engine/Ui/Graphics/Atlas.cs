namespace Engine;

/// <summary>A large picture that many small ones share, kept in memory and sent to the graphics card where it has changed.</summary>
public sealed class Atlas(int width, int height, int channels)
{
    /// <summary>Glyphs as distance fields.</summary>
    public static Atlas Glyphs { get; } = new(2048, 2048, 1);

    /// <summary>Sprites, with colours multiplied by their opacity.</summary>
    public static Atlas Sprites { get; } = new(4096, 4096, 4);

    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Channels { get; } = channels;

    /// <summary>Rows from the top, <see cref="Channels"/> bytes a pixel.</summary>
    public byte[] Pixels { get; } = new byte[width * height * channels];

    /// <summary>The rows that have changed since the graphics card got them: the first, and the one after the last.</summary>
    internal (int First, int End) Changed { get; private set; }

    /// <summary>Notes that some rows were drawn anew.</summary>
    public void SetChanged(int firstRow, int rows) => Changed = Changed.End == 0
        ? (firstRow, firstRow + rows)
        : (Math.Min(Changed.First, firstRow), Math.Max(Changed.End, firstRow + rows));

    internal void SetSent() => Changed = default;
}
