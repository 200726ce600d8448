namespace Corvane.Screens.Garage;

/// <summary>Makes the texture of a living picture, and tells the camera that takes the picture. The two find each other by a name.</summary>
public sealed class RenderTextureCreator : Component
{
    private readonly RenderTextureQualityConfig m_config = null!;
    private RenderTexture? m_targetTexture;
    private string m_id = "";

    /// <summary>Makes a texture in place of the one before; null when the quality in force has none.</summary>
    public RenderTexture? Setup(Vector2 resolution, string id)
    {
        Destroy(m_targetTexture);
        (m_id, m_targetTexture) = (id, m_config.Create(resolution));
        QXEventDispatch.GenerateEvent(EventNames.OnRenderTextureCreated, m_targetTexture, m_id);
        return m_targetTexture;
    }

    /// <summary>Lets go of the texture.</summary>
    public void Release()
    {
        if (m_targetTexture != null)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRenderTextureDestroyed, m_id);
            Destroy(m_targetTexture);
            m_targetTexture = null;
        }
    }

    protected override void OnDestroy() => Release();
}
