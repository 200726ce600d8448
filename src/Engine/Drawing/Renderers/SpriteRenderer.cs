namespace Engine;

/// <summary>Shows a sprite in the world, upright in its object's own plane and seen from both sides.</summary>
public sealed class SpriteRenderer : PaintedRenderer
{
    /// <summary>How finely the picture is drawn: pixels in each of the sprite's units.</summary>
    private const float Sharpness = 1;

    public Sprite? Sprite { get; set; }

    /// <summary>The sprite's units in a metre.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    internal override Atlas Atlas => Atlas.Sprites;

    internal override void AddTo(PaintMesh mesh, Vector3 eye)
    {
        if (Sprite.OrNull() is not { } sprite)
        {
            return;
        }
        Vector2 half = sprite.Size / PixelsPerUnit / 2;
        var picture = new Rect(0, 0, 1, 1);
        if (SharedMaterial.OrNull()?.Texture is null)
        {
            // the material's part of the picture is one of the sprite, not of the atlas around it
            (Rect whole, Vector4 part) = (sprite.Draw(Sharpness), Look.TexturePlace);
            picture = new Rect(whole.X + (whole.Width * part.Z), whole.Y + (whole.Height * part.W), whole.Width * part.X, whole.Height * part.Y);
            half *= part.AsVector2();
        }
        uint colour = Colour.ToRgba();
        int first = mesh.Add(Corner(-1, -1), picture.Min, colour);
        mesh.Add(Corner(-1, 1), new Vector2(picture.X, picture.Max.Y), colour);
        mesh.Add(Corner(1, 1), picture.Max, colour);
        mesh.Add(Corner(1, -1), new Vector2(picture.Max.X, picture.Y), colour);
        mesh.Triangle(first, first + 1, first + 2);
        mesh.Triangle(first, first + 2, first + 3);

        Vector3 Corner(float x, float y) => Transform.TransformPoint(new Vector3(half.X * x, half.Y * y, 0));
    }
}
