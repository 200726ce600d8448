using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers, taken of their models when they are first needed.</summary>
public static class DriverPortraits
{
    private const int Size = 440;
    private const float Turn = 24;

    private static readonly Dictionary<(Characters, View), Sprite> s_pictures = [];
    private static ModelPictures? s_studio;
    private static SceneRenderer? s_takenFor;

    private enum View { Shoulders, Face }

    /// <summary>Head and shoulders before nothing, for cards; null without a picture to show it in.</summary>
    public static Sprite? Get(Characters driver) => Get(driver, View.Shoulders);

    /// <summary>The face alone in a round window.</summary>
    public static Sprite? GetFace(Characters driver) => Get(driver, View.Face);

    private static Sprite? Get(Characters driver, View view)
    {
        if (SceneRenderer.Current is not { } renderer || CharacterDefinition.Get(driver) is not { } definition)
        {
            return null;
        }
        if (!ReferenceEquals(renderer, s_takenFor))
        {
            (s_takenFor, s_studio) = (renderer, new ModelPictures(renderer.Gl, Size));
            s_pictures.Clear();
        }
        if (!s_pictures.TryGetValue((driver, view), out Sprite? picture))
        {
            byte[] pixels = Take(Engine.Resources.Load<Model>(definition.Tag)!, view == View.Face);
            s_pictures[(driver, view)] = picture = Sprite.FromPixels(pixels, Size, Size);
        }
        return picture;
    }

    private static byte[] Take(Model model, bool face)
    {
        Vector3 head = model.Data(0).Nodes.First(node => node.Name == "head").Position;
        float height = face ? 1.35f : 1.85f;
        Vector3 target = head - new Vector3(0, height * 0.05f, 0);
        Vector3 way = Vector3.Transform(Vector3.UnitZ, Maths.AngleAxis(Turn, Vector3.UnitY));
        byte[] pixels = s_studio!.Take(model.Mesh(0), target + (way * 6) + new Vector3(0, 0.5f, 0), target, height);
        if (face)
        {
            CutRound(pixels);
        }
        return pixels;
    }

    /// <summary>Puts a pale ground behind the face and clears what lies outside of the circle.</summary>
    private static void CutRound(byte[] pixels)
    {
        ReadOnlySpan<byte> ground = [0xDB, 0xE4, 0xE7, 0xFF];
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int x = i / 4 % Size, y = i / 4 / Size, opacity = pixels[i + 3];
            float inside = Maths.Clamp01((Size / 2f) - new Vector2(x + 0.5f - (Size / 2f), y + 0.5f - (Size / 2f)).Length() + 0.5f);
            for (int part = 0; part < 4; part++)
            {
                pixels[i + part] = (byte)((pixels[i + part] + (ground[part] * (255 - opacity) / 255)) * inside);
            }
        }
    }
}
