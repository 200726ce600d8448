using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers in their karts, taken of their models when they are first needed.</summary>
public static class KartPortraits
{
    private const int Size = 780;
    private const float Height = 3.5f;

    private static readonly Vector3 s_middle = new(0.1f, 1.2f, 0);
    private static readonly Vector3 s_eye = new(4.6f, 2.6f, 6.6f);

    private static readonly Dictionary<Characters, Sprite> s_pictures = [];
    private static SceneRenderer? s_takenFor;

    /// <summary>The kart from the front, a little from the side; null without a picture to show it in.</summary>
    public static Sprite? Get(Characters driver)
    {
        if (SceneRenderer.Current is not { } renderer || CharacterDefinition.Get(driver) is not { } definition)
        {
            return null;
        }
        if (!ReferenceEquals(renderer, s_takenFor))
        {
            s_takenFor = renderer;
            s_pictures.Clear();
        }
        if (!s_pictures.TryGetValue(driver, out Sprite? picture))
        {
            using var studio = new ModelPictures(renderer.Gl, Size);
            Mesh kart = Engine.Resources.Load<Model>("portrait_" + definition.Tag)!.Mesh(0);
            s_pictures[driver] = picture = Sprite.FromPixels(studio.Take(kart, s_eye, s_middle, Height), Size, Size);
        }
        return picture;
    }
}
