using SkiaSharp;

namespace Engine;

/// <summary>Paints a picture of a size that was asked for, on any thread.</summary>
internal interface IPainter
{
    SKBitmap Paint(int width, int height);
}
