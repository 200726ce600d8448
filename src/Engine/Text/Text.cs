namespace Engine;

/// <summary>Where lines stand in their rectangle.</summary>
public enum TextAlignment { Left, Centre, Right }

public enum VerticalAlignment { Top, Middle, Bottom }

/// <summary>
/// Shows text in its rectangle. What does not fit shrinks to three quarters, then breaks into lines, then ends in an ellipsis.
/// Sizes are in canvas units; outline, shadow and added weight are shares of the text size.
/// </summary>
public sealed class Text : Graphic, ILayoutElement
{
    private const float SmallestShare = 0.75f;
    private const float FieldPixels = 2f * GlyphAtlas.Spread / FontFace.FieldSize;

    private readonly List<(string Text, int Start)> m_lines = [];
    private readonly Dictionary<int, Colour> m_letterColours = [];

    public string Content
    {
        get;
        set => Change(ref field, value ?? "");
    } = "";

    public float Size
    {
        get;
        set => Change(ref field, value);
    } = 28;

    public FontWeight Weight
    {
        get;
        set => Change(ref field, value);
    } = FontWeight.Bold;

    /// <summary>Thickens the strokes: 0.022 makes headings heavy.</summary>
    public float AddedWeight
    {
        get;
        set => Change(ref field, value);
    }

    public TextAlignment Alignment
    {
        get;
        set => Change(ref field, value);
    }

    public VerticalAlignment Vertical
    {
        get;
        set => Change(ref field, value);
    } = VerticalAlignment.Middle;

    /// <summary>How many lines the text may have.</summary>
    public int Lines
    {
        get;
        set => Change(ref field, value);
    } = 1;

    public float LineHeight
    {
        get;
        set => Change(ref field, value);
    } = 1.2f;

    /// <summary>How wide the outline is, at most 0.16.</summary>
    public float Outline
    {
        get;
        set => Change(ref field, value);
    }

    public Colour OutlineColour
    {
        get;
        set => Change(ref field, value);
    } = Colour.Parse("#0C2C36");

    /// <summary>How far the outline's colour falls below the letters.</summary>
    public float Shadow
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The colour at the lower end of the letters, if it is another one.</summary>
    public Colour? LowerColour
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Degrees by which the letters lean to the right.</summary>
    public float Skew
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The width that the text would take on one line.</summary>
    public float PreferredWidth => TextShaper.Shape(Content, Weight).Width * Size;

    /// <summary>Gives single letters another colour: from one place in the text, so many of them.</summary>
    public void SetLetterColour(int start, int length, Colour colour)
    {
        for (int i = start; i < start + length; i++)
        {
            m_letterColours[i] = colour;
        }
        SetDirty();
    }

    /// <summary>The width of the longest line as written, or the height of all lines in the width that the text has.</summary>
    public float PreferredSize(int axis)
    {
        LineBreaker.Break(Content, Weight, axis == 0 || Lines == 1 ? float.MaxValue : Rect.Width / Size, m_lines);
        return axis == 0 ? MathF.Ceiling(m_lines.Max(line => TextShaper.Shape(line.Text, Weight).Width) * Size) : Math.Min(m_lines.Count, Lines) * LineHeight * Size;
    }

    protected override bool IsWider => true;

    protected override void Populate(UiMesh mesh)
    {
        if (Content.Length == 0 || Rect.Width <= 0)
        {
            return;
        }
        float size = FitLines();
        float height = ((m_lines.Count - 1) * LineHeight * size) + size;
        float top = Vertical switch
        {
            VerticalAlignment.Top => Rect.Max.Y,
            VerticalAlignment.Bottom => Rect.Y + height,
            _ => Rect.Centre.Y + (height / 2),
        };
        const float ascent = 0.86f;                                         // puts capitals into the middle of their line
        if (Outline > 0 || Shadow > 0)
        {
            AddLines(mesh, top - (ascent * size) - (Shadow * size), size, Outline, true);
        }
        if (Outline > 0 && Shadow > 0)
        {
            AddLines(mesh, top - (ascent * size), size, Outline, true);
        }
        AddLines(mesh, top - (ascent * size), size, 0, false);
    }

    /// <summary>Breaks the text into lines and returns the size in which they fit.</summary>
    private float FitLines()
    {
        float size = Size;
        float width = Rect.Width / size;
        float natural = Content.Contains('\n', StringComparison.Ordinal) ? 0 : TextShaper.Shape(Content, Weight).Width;
        if (Lines == 1 && natural > width)
        {
            float share = Math.Max(width / natural, SmallestShare);
            (size, width) = (size * share, width / share);
        }
        LineBreaker.Break(Content, Weight, Lines == 1 ? float.MaxValue : width, m_lines);
        if (m_lines.Count > Lines || TextShaper.Shape(m_lines[^1].Text, Weight).Width > width * 1.001f)
        {
            int last = Math.Min(Lines, m_lines.Count) - 1;
            m_lines.RemoveRange(last + 1, m_lines.Count - last - 1);
            m_lines[last] = (LineBreaker.Shorten(m_lines[last].Text, Weight, width), m_lines[last].Start);
        }
        return size;
    }

    private void AddLines(UiMesh mesh, float baseLine, float size, float grown, bool isBehind)
    {
        float lean = MathF.Tan(Skew * Maths.DegreesToRadians);
        foreach ((string text, int start) in m_lines)
        {
            ShapedLine line = TextShaper.Shape(text, Weight);
            float left = Alignment switch
            {
                TextAlignment.Centre => Rect.Centre.X - (line.Width * size / 2),
                TextAlignment.Right => Rect.Max.X - (line.Width * size),
                _ => Rect.X,
            };
            foreach (ShapedGlyph glyph in line.Glyphs)
            {
                if (GlyphAtlas.Get(glyph.Face, glyph.Glyph) is { } picture)
                {
                    var look = new Vector3(0, (AddedWeight + glyph.Face.ExtraWeight + grown) * size, FieldPixels * size);
                    Colour upper = isBehind ? OutlineColour : m_letterColours.GetValueOrDefault(start + glyph.Cluster, Colour);
                    AddGlyph(mesh, picture, new Vector2(left, baseLine) + (glyph.Offset * size), size, lean, upper, isBehind ? OutlineColour : LowerColour ?? upper, look);
                }
            }
            baseLine -= LineHeight * size;
        }
    }

    private static void AddGlyph(UiMesh mesh, GlyphPicture picture, Vector2 origin, float size, float lean, Colour upper, Colour lower, Vector3 look)
    {
        const float capitals = 0.73f;
        Rect box = picture.Box, texture = picture.Texture;
        Add(box.X, box.Y, texture.X, texture.Y);
        Add(box.X, box.Max.Y, texture.X, texture.Max.Y);
        Add(box.Max.X, box.Max.Y, texture.Max.X, texture.Max.Y);
        Add(box.Max.X, box.Y, texture.Max.X, texture.Y);
        mesh.CloseQuad();

        void Add(float x, float y, float u, float v) => mesh.Vertices.Add(new UiVertex(
            origin + (new Vector2(x + (y * lean), y) * size), new Vector2(u, v), Colour.Lerp(lower, upper, Maths.Clamp01(y / capitals)).ToRgba(), 0, look));
    }

    private void Change<T>(ref T member, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(member, value))
        {
            member = value;
            SetDirty();
            LayoutPass.Mark(RectTransform);
        }
    }
}
