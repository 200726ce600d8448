namespace Engine;

/// <summary>Something that is seen where its object is.</summary>
public abstract class Renderer : Component
{
    private PropertyBlock? m_block;
    private Material? m_ownMaterial;
    private long m_seenAt = -1;

    /// <summary>The material, which others may have as well; null for a surface as its mesh is coloured.</summary>
    public Material? SharedMaterial { get; set; }

    /// <summary>A material that this renderer has for itself: asking for it copies the shared one.</summary>
    public Material Material
    {
        get
        {
            if (m_ownMaterial == null || !ReferenceEquals(m_ownMaterial, SharedMaterial))
            {
                SharedMaterial = m_ownMaterial = SharedMaterial.OrNull() is { } shared ? new Material(shared) : new Material();
            }
            return m_ownMaterial;
        }
        set => SharedMaterial = value;
    }

    /// <summary>Decides first about the order in which things are drawn that let something through.</summary>
    public SortingLayer SortingLayer { get; set; }

    /// <summary>Decides within a sorting layer; at last the farther things are drawn first.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Beyond this distance the thing is not drawn.</summary>
    public float CullDistance { get; set; } = 400;

    /// <summary>Whether a camera has drawn it in the last picture.</summary>
    public bool IsVisible => m_seenAt >= Time.FrameNumber - 1;

    /// <summary>The surface as material and block make it.</summary>
    internal SurfaceLook Look => SurfaceLook.Of(m_block, SharedMaterial.OrNull());

    /// <summary>Lets this renderer differ from its material, until it is given null.</summary>
    public void SetPropertyBlock(PropertyBlock? block)
    {
        if (block is null)
        {
            m_block = null;
            return;
        }
        m_block ??= new PropertyBlock();
        block.CopyTo(m_block);
    }

    internal void SetSeen() => m_seenAt = Time.FrameNumber;
}
