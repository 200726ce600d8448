using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers, taken of their models when they are first needed.</summary>
public static class DriverPortraits
{
    private const int Size = 440;
    private const float Turn = 24;
    private const float KartTurn = 38;
    private const float KartHeight = 3.6f;

    private static readonly Vector3 s_kartMiddle = new(0, 1.1f, 0);

    private static readonly Dictionary<(Characters, View), Sprite> s_pictures = [];
    private static ModelPictures? s_studio;
    private static SceneRenderer? s_takenFor;

    private enum View { Shoulders, Face, KartFromLeft, KartFromRight, Shape }

    /// <summary>Head and shoulders before nothing, for cards; null without a picture to show it in.</summary>
    public static Sprite? Get(Characters driver) => Get(driver, View.Shoulders);

    /// <summary>The face alone in a round window.</summary>
    public static Sprite? GetFace(Characters driver) => Get(driver, View.Face);

    /// <summary>The driver in its kart, as a team on the left shows itself.</summary>
    public static Sprite? GetKartFromLeft(Characters driver) => Get(driver, View.KartFromLeft);

    public static Sprite? GetKartFromRight(Characters driver) => Get(driver, View.KartFromRight);

    /// <summary>The latter as a white shape, which the interface can give any colour.</summary>
    public static Sprite? GetKartShape(Characters driver) => Get(driver, View.Shape);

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
            byte[] pixels = view is View.Shoulders or View.Face
                ? TakeDriver(Engine.Resources.Load<Model>(definition.Tag)!, view == View.Face)
                : TakeKart(Engine.Resources.Load<Model>("portrait_" + definition.Tag)!, view);
            s_pictures[(driver, view)] = picture = Sprite.FromPixels(pixels, Size, Size);
        }
        return picture;
    }

    private static byte[] TakeDriver(Model model, bool face)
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

    private static byte[] TakeKart(Model model, View view)
    {
        Vector3 way = Vector3.Transform(Vector3.UnitZ, Maths.AngleAxis(view == View.KartFromLeft ? KartTurn : -KartTurn, Vector3.UnitY));
        byte[] pixels = s_studio!.Take(model.Mesh(0), s_kartMiddle + (way * 9) + new Vector3(0, 2.2f, 0), s_kartMiddle, KartHeight);
        for (int i = 0; view == View.Shape && i < pixels.Length; i++)
        {
            pixels[i] = pixels[i | 3];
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
