using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pictures;

/// <summary>The pictures that were taken, and the folder that holds them.</summary>
internal sealed class Album
{
    private const int SheetWidth = 960;
    private const int SheetHeight = 540;

    private readonly string m_folder;
    private readonly int m_width;
    private readonly int m_height;
    private readonly Func<byte[]> m_readPicture;
    private readonly List<SKBitmap> m_taken = [];

    public Album(string folder, int width, int height, Func<byte[]> readPicture)
    {
        (m_folder, m_width, m_height, m_readPicture) = (folder, width, height, readPicture);
        Directory.CreateDirectory(folder);
    }

    /// <summary>What the last frame showed.</summary>
    public SKBitmap Look()
    {
        byte[] pixels = m_readPicture();
        var bitmap = new SKBitmap(new SKImageInfo(m_width, m_height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
        return bitmap;
    }

    public void Take(string name)
    {
        m_taken.Add(Look());
        Write(m_taken[^1], name);
    }

    /// <summary>Saves all pictures since the last sheet as one, two in a row.</summary>
    public void SaveSheet(string name)
    {
        using var sheet = new SKBitmap(2 * SheetWidth, SheetHeight * ((m_taken.Count + 1) / 2));
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < m_taken.Count; i++)
        {
            using SKImage picture = SKImage.FromBitmap(m_taken[i]);
            canvas.DrawImage(picture, SKRect.Create(i % 2 * SheetWidth, i / 2 * SheetHeight, SheetWidth, SheetHeight), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            m_taken[i].Dispose();
        }
        m_taken.Clear();
        Write(sheet, name);
    }

    public void Write(SKBitmap picture, string name)
    {
        string path = Path.Combine(m_folder, name + ".png");
        using FileStream file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 90);
        Console.WriteLine(path);
    }
}
