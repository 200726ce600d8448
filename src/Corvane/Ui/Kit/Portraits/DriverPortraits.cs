using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers, taken of their models when they are first needed.</summary>
public static class DriverPortraits
{
    private const int Size = 440;
    private const float Turn = 24;

    private static readonly DriverAlbum<View> s_album = new(Size, Take);

    private enum View { Shoulders, Face }

    /// <summary>Head and shoulders before nothing, for cards; null without a picture to show it in.</summary>
    public static Sprite? Get(Characters driver) => s_album.Get(driver, View.Shoulders);

    /// <summary>The face alone in a round window.</summary>
    public static Sprite? GetFace(Characters driver) => s_album.Get(driver, View.Face);

    private static byte[] Take(ModelPictures studio, CharacterDefinition driver, View view)
    {
        bool face = view == View.Face;
        Model model = Engine.Resources.Load<Model>(driver.Tag)!;
        Vector3 head = model.Data(0).Nodes.First(node => node.Name == "head").Position;
        float height = face ? 1.35f : 1.85f;
        Vector3 target = head - new Vector3(0, height * 0.05f, 0);
        Mesh mesh = model.MakeMesh(0);
        if (!face)
        {
            // whoever is small stands on the lower edge of cards, too, which is a little above that of the picture
            target.Y = Math.Max(target.Y, mesh.Bounds.Centre.Y - mesh.Bounds.Extents.Y + (height * 0.45f));
        }
        Vector3 way = Vector3.Transform(Vector3.UnitZ, Maths.AngleAxis(Turn, Vector3.UnitY));
        byte[] pixels = studio.Take(mesh, target + (way * 6) + new Vector3(0, 0.5f, 0), target, height);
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
