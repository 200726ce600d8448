using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Shows text in its rectangle. It breaks into the lines that it may have; a line that is still too wide lets it shrink to three quarters, and what does not fit then ends in an ellipsis.
/// Sizes are in canvas units; outline, shadow and added weight are shares of the text size.
/// </summary>
public sealed class Text : Graphic, ILayoutElement
{
    /// <summary>A line that is too long is set smaller first. Below this it would look like a mistake beside its neighbours, and is shortened instead.</summary>
    private const float SmallestShare = 0.75f;
    private const float FieldPixels = 2f * GlyphAtlas.Spread / FontFace.FieldSize;

    /// <summary>The lines and glyphs of the text that is being laid out.</summary>
    private static readonly List<(ReadOnlyMemory<char> Text, int Start)> s_lines = [];
    private static readonly List<PlacedGlyph> s_glyphs = [];

    private readonly List<TextSpan> m_spans = [];
    private readonly Dictionary<int, Colour> m_letterColours = [];

    /// <summary>What was written without a string, and how much of it counts.</summary>
    private char[] m_written = [];
    private int m_writtenLength;

    /// <summary>The text as a string, once somebody has given it as one or asked for it.</summary>
    private string? m_content = "";

    /// <summary>The text without its marks, if it has any.</summary>
    private string? m_unmarked;
    private bool m_isRead;

    /// <summary>Sets how the text looks; what is set afterwards changes single values.</summary>
    public TextStyle? Style
    {
        get;
        set
        {
            field = value;
            if (value is not null)
            {
                (Size, Weight, AddedWeight, Colour) = (value.Size, value.Weight, value.AddedWeight, value.Colour);
                (Outline, Shadow, LineHeight) = (value.Outline, value.Shadow, value.LineHeight);
            }
        }
    }

    public string Content
    {
        get => m_content ??= new string(m_written, 0, m_writtenLength);
        set
        {
            value ??= "";
            if (!Characters.Span.SequenceEqual(value))
            {
                m_content = value;
                OnContentChanged();
            }
        }
    }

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

    /// <summary>Whether marks in the text are followed; what players write is shown as it is.</summary>
    public bool ReadsMarks
    {
        get;
        set
        {
            m_isRead &= field == value;
            Change(ref field, value);
        }
    } = true;

    /// <summary>The text as it is read, without the marks of <see cref="TextMarkup"/>.</summary>
    public string PlainText => Plain.Length == 0 ? "" : m_unmarked ?? Content;

    /// <summary>The links in the text, in their order.</summary>
    public IEnumerable<TextSpan> Links => Plain.Length == 0 ? [] : m_spans.Where(static span => span.Link is not null).OrderBy(static span => span.Start);

    private ReadOnlyMemory<char> Characters => m_content?.AsMemory() ?? m_written.AsMemory(0, m_writtenLength);

    private ReadOnlyMemory<char> Plain
    {
        get
        {
            if (!m_isRead)
            {
                m_isRead = true;
                m_spans.Clear();
                m_unmarked = ReadsMarks && Characters.Span.Contains('<') ? TextMarkup.Read(Content, m_spans) : null;
            }
            return m_unmarked?.AsMemory() ?? Characters;
        }
    }

    /// <summary>Shows what is written as <c>Write($"{lap} of {laps}")</c>, and makes no string of it: for numbers that run while one plays.</summary>
    public void Write(ref DefaultInterpolatedStringHandler content)
    {
        ReadOnlySpan<char> characters = content.Text;
        if (!Characters.Span.SequenceEqual(characters))
        {
            if (characters.Length > m_written.Length)
            {
                m_written = new char[Math.Max(characters.Length, 16)];
            }
            characters.CopyTo(m_written);
            (m_content, m_writtenLength) = (null, characters.Length);
            OnContentChanged();
        }
        content.Clear();
    }

    /// <summary>Gives single letters another colour: from one place in the text, so many of them.</summary>
    public void SetLetterColour(int start, int length, Colour colour)
    {
        for (int i = start; i < start + length; i++)
        {
            m_letterColours[i] = colour;
        }
        SetDirty();
    }

    /// <summary>The link under a point of the rectangle's own space, or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (PlacedGlyph glyph in LayOut())
        {
            if (new Rect(glyph.Origin.X, glyph.Origin.Y - (0.25f * glyph.Size), glyph.Width, glyph.Size * LineHeight).Contains(point))
            {
                return m_spans.Find(span => span.Link is not null && IsIn(span, glyph.Letter)).Link;
            }
        }
        return null;
    }

    /// <summary>Where a letter begins, or the text ends, in the rectangle's own space; letters of some scripts begin at their right.</summary>
    public float EdgeOf(int letter)
    {
        PlacedGlyph? before = null;
        foreach (PlacedGlyph glyph in LayOut())
        {
            if (glyph.Letter == letter)
            {
                return glyph.Edge(atEnd: false);
            }
            before = glyph.Letter < letter && glyph.Letter >= (before?.Letter ?? 0) ? glyph : before;
        }
        return before?.Edge(atEnd: true) ?? Rect.X;
    }

    /// <summary>On which line a letter stands, from 0.</summary>
    public int LineOf(int letter) => LayOut().Count == 0 ? 0 : Math.Max(0, s_lines.FindLastIndex(line => line.Start <= letter));

    /// <summary>The place between two letters that is nearest to a point of the line.</summary>
    public int PlaceAt(float x)
    {
        (int nearest, float least) = (0, float.MaxValue);
        foreach (PlacedGlyph glyph in LayOut())
        {
            Try(glyph.Letter, glyph.Edge(atEnd: false));
            Try(EndOf(glyph), glyph.Edge(atEnd: true));
        }
        return nearest;

        void Try(int place, float edge)
        {
            if (Math.Abs(edge - x) < least)
            {
                (nearest, least) = (place, Math.Abs(edge - x));
            }
        }
    }

    /// <summary>The width of the longest line as written, or the height of all lines in the width that the text has.</summary>
    public float PreferredSize(int axis)
    {
        LineBreaker.Break(Plain, Weight, axis == 0 || Lines == 1 ? float.MaxValue : Rect.Width / Size, s_lines);
        return axis == 0 ? MathF.Ceiling(WidestLine() * Size) : Math.Min(s_lines.Count, Lines) * LineHeight * Size;
    }

    protected override bool IsWider => true;

    protected override void Populate(UiMesh mesh)
    {
        List<PlacedGlyph> glyphs = LayOut();
        if (Outline > 0 || Shadow > 0)
        {
            AddGlyphs(mesh, glyphs, Shadow, Outline, true);
        }
        if (Outline > 0 && Shadow > 0)
        {
            AddGlyphs(mesh, glyphs, 0, Outline, true);
        }
        AddGlyphs(mesh, glyphs, 0, 0, false);
    }

    /// <summary>Puts every glyph in its place; the list serves until the next call.</summary>
    private List<PlacedGlyph> LayOut()
    {
        s_glyphs.Clear();
        if (Plain.Length == 0 || Rect.Width <= 0)
        {
            return s_glyphs;
        }
        const float ascent = 0.86f;                                         // puts capitals into the middle of their line
        float size = FitLines(), height = ((s_lines.Count - 1) * LineHeight * size) + size;
        float top = Vertical switch
        {
            VerticalAlignment.Top => Rect.Max.Y,
            VerticalAlignment.Bottom => Rect.Y + height,
            _ => Rect.Centre.Y + (height / 2),
        };
        bool leftwards = TextShaper.IsRightToLeft(Plain.Span);
        for (int i = 0; i < s_lines.Count; i++)
        {
            PlaceLine(s_lines[i], top - ((ascent + (i * LineHeight)) * size), size, leftwards);
        }
        return s_glyphs;
    }

    /// <summary>Breaks the text into lines and returns the size in which they fit.</summary>
    private float FitLines()
    {
        float size = Size, width = Rect.Width / size;
        LineBreaker.Break(Plain, Weight, Lines == 1 ? float.MaxValue : width, s_lines);
        float widest = WidestLine();
        if (widest > width)
        {
            float share = Math.Max(width / widest, SmallestShare);
            (size, width) = (size * share, width / share);
            LineBreaker.Break(Plain, Weight, Lines == 1 ? float.MaxValue : width, s_lines);
        }
        if (s_lines.Count > Lines || WidthOf(s_lines[^1]) > width * 1.001f)
        {
            int last = Math.Min(Lines, s_lines.Count) - 1;
            s_lines.RemoveRange(last + 1, s_lines.Count - last - 1);
            s_lines[last] = (LineBreaker.Shorten(s_lines[last].Text.Span, Weight, width).AsMemory(), s_lines[last].Start);
        }
        return size;
    }

    /// <summary>
    /// Paragraphs that run to the left begin at the right edge; a single line stays beside what it names, which is on its other side where
    /// the interface is turned round.
    /// </summary>
    private void PlaceLine((ReadOnlyMemory<char> Text, int Start) line, float baseLine, float size, bool leftwards)
    {
        ShapedLine shaped = TextShaper.Shape(line.Text.Span, Weight, leftwards ? 1 : 0);
        float x = Alignment switch
        {
            TextAlignment.Right when RectTransform.IsMirrored => Rect.X,
            TextAlignment.Left when RectTransform.IsMirrored || (leftwards && Lines > 1) => Rect.Max.X - (WidthOf(line) * size),
            TextAlignment.Centre => Rect.Centre.X - (WidthOf(line) * size / 2),
            TextAlignment.Right => Rect.Max.X - (WidthOf(line) * size),
            _ => Rect.X,
        };
        for (int i = 0; i < shaped.Glyphs.Count; i++)
        {
            ShapedGlyph glyph = shaped.Glyphs[i];
            int letter = line.Start + glyph.Cluster;
            float scale = ScaleAt(letter) * size, width = AdvanceOf(shaped, i) * scale;
            s_glyphs.Add(new PlacedGlyph(glyph, letter, new Vector2(x, baseLine + (glyph.Offset.Y * scale)), scale, width));
            x += width;
        }
    }

    /// <summary>The width of the widest of the lines that were last broken.</summary>
    private float WidestLine()
    {
        float width = 0;
        for (int i = 0; i < s_lines.Count; i++)
        {
            width = Math.Max(width, WidthOf(s_lines[i]));
        }
        return width;
    }

    /// <summary>A line's width as a share of the text size.</summary>
    private float WidthOf((ReadOnlyMemory<char> Text, int Start) line)
    {
        ShapedLine shaped = TextShaper.Shape(line.Text.Span, Weight);
        if (m_spans.Count == 0)
        {
            return shaped.Width;
        }
        float width = 0;
        for (int i = 0; i < shaped.Glyphs.Count; i++)
        {
            width += AdvanceOf(shaped, i) * ScaleAt(line.Start + shaped.Glyphs[i].Cluster);
        }
        return width;
    }

    private static float AdvanceOf(ShapedLine line, int i) => (i + 1 < line.Glyphs.Count ? line.Glyphs[i + 1].Offset.X : line.Width) - line.Glyphs[i].Offset.X;

    private float ScaleAt(int letter)
    {
        float scale = 1;
        foreach (TextSpan span in m_spans)
        {
            scale *= IsIn(span, letter) ? span.Scale : 1;
        }
        return scale;
    }

    private Colour ColourAt(int letter)
    {
        if (m_letterColours.TryGetValue(letter, out Colour colour))
        {
            return colour;
        }
        foreach (TextSpan span in m_spans)
        {
            if (span.Colour is { } other && IsIn(span, letter))
            {
                return other;
            }
        }
        return Colour;
    }

    /// <summary>The letter that follows a glyph, which may stand for several.</summary>
    private int EndOf(PlacedGlyph glyph)
    {
        int end = Plain.Length;
        foreach (PlacedGlyph other in s_glyphs)
        {
            end = other.Letter > glyph.Letter ? Math.Min(end, other.Letter) : end;
        }
        return end;
    }

    private static bool IsIn(TextSpan span, int letter) => letter >= span.Start && letter < span.End;

    private void AddGlyphs(UiMesh mesh, List<PlacedGlyph> glyphs, float lower, float grown, bool isBehind)
    {
        float lean = MathF.Tan(Skew * Maths.DegreesToRadians);
        foreach (PlacedGlyph placed in glyphs)
        {
            if (GlyphAtlas.Get(placed.Glyph.Face, placed.Glyph.Glyph) is { } picture)
            {
                var look = new Vector3(0, (Math.Max(AddedWeight, placed.Glyph.Face.ExtraWeight) + grown) * placed.Size, FieldPixels * placed.Size);
                Colour upper = isBehind ? OutlineColour : ColourAt(placed.Letter);
                AddGlyph(mesh, picture, placed.Origin - new Vector2(0, lower * placed.Size), placed.Size, lean, upper, isBehind ? OutlineColour : LowerColour ?? upper, look);
            }
        }
    }

    private static void AddGlyph(UiMesh mesh, GlyphPicture picture, Vector2 origin, float size, float lean, Colour upper, Colour lower, Vector3 look)
    {
        // the share of the size that the font's capitals are high: letters run from one colour to the other over it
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

    private void OnContentChanged()
    {
        m_isRead = false;
        OnChanged();
    }

    private void Change<T>(ref T member, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(member, value))
        {
            member = value;
            OnChanged();
        }
    }

    private void OnChanged()
    {
        SetDirty();
        LayoutPass.Mark(RectTransform);
    }

    /// <param name="Glyph">What is drawn.</param>
    /// <param name="Letter">The letter that it stands for, as a place in the text.</param>
    /// <param name="Origin">Its left end on the base line.</param>
    /// <param name="Size">The text size at this place.</param>
    /// <param name="Width">How far the next glyph is.</param>
    private readonly record struct PlacedGlyph(ShapedGlyph Glyph, int Letter, Vector2 Origin, float Size, float Width)
    {
        public float Edge(bool atEnd) => Origin.X + (atEnd != Glyph.IsLeftwards ? Width : 0);
    }
}
