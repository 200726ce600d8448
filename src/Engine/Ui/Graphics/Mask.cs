namespace Engine;

/// <summary>Shows what lies below its element only inside the shape of the element's own graphic.</summary>
public sealed class Mask : Component
{
    /// <summary>Whether the graphic is seen itself.</summary>
    public bool ShowGraphic
    {
        get;
        set
        {
            field = value;
            SetDirty();
        }
    }

    protected internal override void OnEnable() => SetDirty();

    protected internal override void OnDisable() => SetDirty();

    private void SetDirty() => (Transform as RectTransform)?.Canvas?.SetDirty();
}
