using System.Collections;

namespace Corvane.Screens.Race;

/// <summary>Shows the world as it was when the last race was left. It is small and stretched, which blurs it.</summary>
public sealed class FinishPicture : Component
{
    private const int Width = 128;
    private const int Height = 72;

    private static RenderTexture? s_picture;

    /// <summary>Steps that take the picture: what the player sees is drawn into it once more.</summary>
    public static IEnumerator Take()
    {
        if (SceneRenderer.Current is null || Camera.Main is not { } eye)
        {
            yield break;
        }
        s_picture = s_picture.OrNull() ?? new RenderTexture(Width, Height);
        Camera copy = new SceneObject("finish picture", eye.Transform).AddComponent<Camera>();
        (copy.FieldOfView, copy.ClearMode, copy.LayerMask, copy.TargetTexture) = (eye.FieldOfView, eye.ClearMode, eye.LayerMask, s_picture);
        yield return null;
        yield return null;
        Destroy(copy.SceneObject);
    }

    protected override void OnEnable()
    {
        RawImage image = GetComponent<RawImage>()!;
        (image.Texture, image.Enabled) = (s_picture, s_picture.OrNull() is not null);
    }
}
