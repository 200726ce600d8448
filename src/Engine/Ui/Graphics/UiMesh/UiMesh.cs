using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The triangles of a canvas, or of one graphic while others change it.</summary>
public sealed class UiMesh
{
    /// <summary>There is room for a rectangle from the start: most graphics are one.</summary>
    public List<UiVertex> Vertices { get; } = new(4);

    /// <summary>Three for each triangle.</summary>
    public List<int> Indices { get; } = new(6);

    internal List<UiBatch> Batches { get; } = [];

    /// <summary>Grows with each change, so that the graphics card gets only what is new.</summary>
    internal int Version { get; private set; }

    public void Clear()
    {
        Version++;
        Vertices.Clear();
        Indices.Clear();
        Batches.Clear();
    }

    /// <summary>Makes batches of what was added since the last one, in its order: one for each row of triangles that are painted alike.</summary>
    internal void EndBatch(MaskStep mask, Texture? texture = null)
    {
        int first = Batches.Count > 0 ? Batches[^1].FirstIndex + Batches[^1].IndexCount : 0;
        while (first < Indices.Count)
        {
            UiPaint paint = PaintOf(first, mask);
            int end = first + 3;
            while (end < Indices.Count && PaintOf(end, mask) == paint)
            {
                end += 3;
            }
            Batches.Add(new UiBatch(first, end - first, mask, paint, texture));
            first = end;
        }
    }

    /// <summary>Adds a rectangle with a part of an atlas; a part of no size makes it plain.</summary>
    public void AddQuad(Rect rect, Rect texture, uint colour, uint second = 0, Vector3 look = default)
    {
        Vertices.Add(new UiVertex(rect.Min, texture.Min, colour, second, look));
        Vertices.Add(new UiVertex(new Vector2(rect.X, rect.Max.Y), new Vector2(texture.X, texture.Max.Y), colour, second, look));
        Vertices.Add(new UiVertex(rect.Max, texture.Max, colour, second, look));
        Vertices.Add(new UiVertex(new Vector2(rect.Max.X, rect.Y), new Vector2(texture.Max.X, texture.Y), colour, second, look));
        CloseQuad();
    }

    public void AddTriangle(int a, int b, int c)
    {
        Indices.Add(a);
        Indices.Add(b);
        Indices.Add(c);
    }

    /// <summary>Makes a rectangle of the last four vertices, given in a round.</summary>
    public void CloseQuad()
    {
        int first = Vertices.Count - 4;
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Gives everything the look of a material.</summary>
    internal void TakeOn(Material material)
    {
        uint tint = (material.Colour * Colour.White.WithAlpha(material.Opacity)).ToRgba();
        foreach (ref UiVertex vertex in CollectionsMarshal.AsSpan(Vertices))
        {
            (vertex.Colour, vertex.Second) = (Tint(vertex.Colour, tint), Tint(vertex.Second, tint));
            vertex.Tone = material.Greyscale > 0 ? new Vector2(material.Greyscale, material.Brightness) : vertex.Tone;
        }
        if (material.TextureScale != Vector2.One || material.TextureOffset != default)
        {
            ShowPart(material.TextureOffset, material.TextureScale);
        }
    }

    /// <summary>Shows only a part of the picture, whose place and size are given as shares of it.</summary>
    private void ShowPart(Vector2 offset, Vector2 scale)
    {
        (Vector2 low, Vector2 high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (UiVertex vertex in Vertices)
        {
            (low, high) = (Vector2.Min(low, vertex.Texture), Vector2.Max(high, vertex.Texture));
        }
        foreach (ref UiVertex vertex in CollectionsMarshal.AsSpan(Vertices))
        {
            vertex.Texture = low + (offset * (high - low)) + ((vertex.Texture - low) * scale);
        }
    }

    private static uint Tint(uint colour, uint tint)
    {
        uint tinted = 0;
        for (int part = 0; part < 32; part += 8)
        {
            tinted |= ((colour >> part) & 0xFF) * ((tint >> part) & 0xFF) / 255 << part;
        }
        return tinted;
    }

    private UiPaint PaintOf(int firstIndex, MaskStep mask)
    {
        (UiVertex a, UiVertex b, UiVertex c) = (Vertices[Indices[firstIndex]], Vertices[Indices[firstIndex + 1]], Vertices[Indices[firstIndex + 2]]);
        return mask is MaskStep.Enter or MaskStep.Leave ? UiPaint.Shape
            : a.Look.Z > 0 ? UiPaint.Glyph
            : a.Tone.X > 0 ? UiPaint.Toned
            : a.Texture == default && b.Texture == default && c.Texture == default ? UiPaint.Colour
            : UiPaint.Picture;
    }
}
