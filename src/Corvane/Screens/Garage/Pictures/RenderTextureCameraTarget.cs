namespace Corvane.Screens.Garage;

/// <summary>Lets a camera draw into the texture that is made for its name. It rests while there is none.</summary>
public sealed class RenderTextureCameraTarget : Component
{
    private readonly Camera m_targetCamera = null!;

    public string Id { get; set; } = "";

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnRenderTextureCreated, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRenderTextureDestroyed, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRenderTextureCreated(RenderTexture? texture, string id)
    {
        if (id == Id)
        {
            (m_targetCamera.TargetTexture, m_targetCamera.Enabled) = (texture, texture != null);
        }
    }

    private void Event_OnRenderTextureDestroyed(string id) => Event_OnRenderTextureCreated(null, id);
}
