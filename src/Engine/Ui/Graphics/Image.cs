namespace Engine;

/// <summary>Shows a sprite, or a plain rectangle without one.</summary>
public sealed class Image : Graphic, ILayoutElement
{
    public Sprite? Sprite
    {
        get;
        set => Change(ref field, value);
    }

    public ImageType Type
    {
        get;
        set => Change(ref field, value);
    }

    public FillMethod FillMethod
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The share that a filled image shows, from the left, from below, or clockwise from the top.</summary>
    public float FillAmount
    {
        get;
        set => Change(ref field, Maths.Clamp01(value));
    } = 1;

    /// <summary>Lets the borders grow with the height, as those of buttons do.</summary>
    public bool ScaleBorder
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Keeps the sprite's shape, in the middle of the rectangle.</summary>
    public bool PreserveAspect
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The picture points along the lines of text, so that it turns round where these run to the left. Sliced ones always do.</summary>
    public bool IsDirectional
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Shows the image only where the mask that it is in does not reach, such as the dark around a light.</summary>
    public bool IsAroundMask
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>A whole picture wants its own size; a plain or sliced one fits any.</summary>
    public float PreferredSize(int axis) => Sprite is { } sprite && sprite.Border == default ? sprite.Size[axis] : -1;

    protected override void Populate(UiMesh mesh)
    {
        AddSprite(mesh);
        if (RectTransform.IsMirrored && (IsDirectional || Type == ImageType.Filled || Sprite is { } sprite && sprite.Border != default))
        {
            float sum = Rect.X + Rect.Max.X;
            foreach (ref UiVertex vertex in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(mesh.Vertices))
            {
                vertex.Position = new Vector2(sum - vertex.Position.X, vertex.Position.Y);
            }
        }
    }

    private void AddSprite(UiMesh mesh)
    {
        Rect rect = Rect;
        if (Sprite is not { } sprite)
        {
            Add(mesh, Type == ImageType.Filled ? Filled(rect) : rect, default);
            return;
        }
        if (PreserveAspect && rect.Height > 0)
        {
            Vector2 size = sprite.Size * Math.Min(rect.Width / sprite.Size.X, rect.Height / sprite.Size.Y);
            rect = Rect.Between(rect.Centre - (size / 2), rect.Centre + (size / 2));
        }
        float grown = sprite.Border == default || ScaleBorder || Type == ImageType.Filled ? rect.Height / sprite.Size.Y : 1;
        Rect source = sprite.Draw(PixelsPerUnit * Math.Max(grown, 0.01f) / (Material.OrNull()?.TextureScale.Y ?? 1));
        switch (Type)
        {
            case ImageType.Tiled:
                AddTiles(mesh, rect, source, sprite.Size);
                break;
            case ImageType.Filled when FillMethod == FillMethod.Radial:
                AddPie(mesh, rect, source);
                break;
            case ImageType.Filled:
                Add(mesh, Filled(rect), Filled(source));
                break;
            case ImageType.Simple when sprite.Border != default:
                AddSlices(mesh, rect, source, sprite, grown);
                break;
            default:
                Add(mesh, rect, WithoutEdges(source, rect.Size * PixelsPerUnit));
                break;
        }
    }

    /// <summary>The part that shows, cut straight.</summary>
    private Rect Filled(Rect whole) => Rect.Between(whole.Min, whole.Min + (whole.Size * (FillMethod == FillMethod.Vertical ? new Vector2(1, FillAmount) : new Vector2(FillAmount, 1))));

    /// <summary>A sprite that is stretched far ends in the middle of its outer pixels, or what lies beside it in the atlas would show.</summary>
    private static Rect WithoutEdges(Rect source, Vector2 pixels)
    {
        var atlas = new Vector2(Atlas.Sprites.Width, Atlas.Sprites.Height);
        Vector2 drawn = Vector2.Abs(source.Size) * atlas, edge = new(pixels.X > drawn.X * 1.5f ? 0.5f / atlas.X : 0, pixels.Y > drawn.Y * 1.5f ? 0.5f / atlas.Y : 0);
        edge *= new Vector2(Math.Sign(source.Width), Math.Sign(source.Height));
        return Rect.Between(source.Min + edge, source.Max - edge);
    }

    /// <summary>Nine parts: the corners keep their size, the rest is stretched.</summary>
    private void AddSlices(UiMesh mesh, Rect rect, Rect source, Sprite sprite, float grown)
    {
        Vector4 border = sprite.Border * grown, share = sprite.Border / new Vector4(sprite.Size, sprite.Size.X, sprite.Size.Y);

        // a rectangle smaller than its borders shrinks them
        float fits = Math.Min(1, Math.Min(rect.Width / Math.Max(1, border.X + border.Z), rect.Height / Math.Max(1, border.Y + border.W)));
        border *= fits;
        Span<float> x = [rect.X, rect.X + border.X, rect.Max.X - border.Z, rect.Max.X];
        Span<float> y = [rect.Y, rect.Y + border.Y, rect.Max.Y - border.W, rect.Max.Y];
        Span<float> u = [source.X, source.X + (source.Width * share.X), source.Max.X - (source.Width * share.Z), source.Max.X];
        Span<float> v = [source.Y, source.Y + (source.Height * share.Y), source.Max.Y - (source.Height * share.W), source.Max.Y];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                {
                    Add(mesh, Rect.Between(new Vector2(x[column], y[row]), new Vector2(x[column + 1], y[row + 1])),
                        Rect.Between(new Vector2(u[column], v[row]), new Vector2(u[column + 1], v[row + 1])));
                }
            }
        }
    }

    private void AddTiles(UiMesh mesh, Rect rect, Rect source, Vector2 size)
    {
        for (float y = rect.Y; y < rect.Max.Y; y += size.Y)
        {
            for (float x = rect.X; x < rect.Max.X; x += size.X)
            {
                Vector2 part = Vector2.Min(Vector2.One, (rect.Max - new Vector2(x, y)) / size);
                Add(mesh, new Rect(x, y, size.X * part.X, size.Y * part.Y), new Rect(source.X, source.Y, source.Width * part.X, source.Height * part.Y));
            }
        }
    }

    /// <summary>A piece of pie from the top, clockwise, cut from the rectangle.</summary>
    private void AddPie(UiMesh mesh, Rect rect, Rect source)
    {
        const int steps = 32;
        int first = mesh.Vertices.Count, count = (int)MathF.Ceiling(steps * FillAmount);
        AddCorner(new Vector2(0.5f));
        for (int i = 0; i <= count; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * Math.Min((float)i / steps, FillAmount));
            AddCorner(new Vector2(0.5f) + (new Vector2(sin, cos) / 2 / Math.Max(Math.Abs(sin), Math.Abs(cos))));
            if (i > 0)
            {
                mesh.AddTriangle(first, first + i, first + i + 1);
            }
        }

        void AddCorner(Vector2 share) => mesh.Vertices.Add(new UiVertex(rect.Min + (rect.Size * share), source.Min + (source.Size * share), Colour.ToRgba(), 0, default));
    }

    private void Add(UiMesh mesh, Rect rect, Rect source) => mesh.AddQuad(rect, source, Colour.ToRgba());

    private void Change<T>(ref T member, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(member, value))
        {
            member = value;
            SetDirty();
        }
    }
}
