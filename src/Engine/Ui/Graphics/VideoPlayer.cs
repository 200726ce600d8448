namespace Engine;

/// <summary>Shows a film over and over, from the beginning each time that it is switched on.</summary>
public sealed class VideoPlayer : Graphic
{
    /// <summary>Open as long as the player is switched on. Copies do not share it, but open their own.</summary>
    private VideoTexture? m_film;

    public VideoClip? Clip
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
            {
                return;
            }
            field = value;
            if (Life.Active)
            {
                End();
                Begin();
            }
        }
    }

    /// <summary>Whether there is a film to be seen; not with a damaged one.</summary>
    public bool IsShowing => m_film is { HasBegun: true };

    internal override Texture? OwnTexture => m_film;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Begin();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        End();
    }

    /// <summary>The film's first row is the lowest of its texture.</summary>
    protected override void Populate(UiMesh mesh)
    {
        if (m_film is not null)
        {
            mesh.AddQuad(Rect, new Rect(0, 1, 1, -1), Colour.ToRgba());
        }
    }

    private void Begin()
    {
        m_film = Clip.OrNull()?.Open();
        SetDirty();
    }

    private void End()
    {
        DestroyImmediate(m_film);
        m_film = null;
    }
}
