namespace Engine;

/// <summary>Shows a texture, such as what a camera draws into it.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture
    {
        get;
        set
        {
            field = value;
            SetDirty();
        }
    }

    internal override Texture? OwnTexture => Texture;

    protected override void Populate(UiMesh mesh) => mesh.AddQuad(Rect, Texture == null ? default : new Rect(0, 0, 1, 1), Colour.ToRgba());
}
