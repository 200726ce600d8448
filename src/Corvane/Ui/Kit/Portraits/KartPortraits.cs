using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers in their karts, taken of their models when they are first needed; null without a picture to show them in.</summary>
public static class KartPortraits
{
    private const int Size = 640;
    private const float Height = 3.6f;
    private const float Turn = 37;

    private static readonly Vector3 s_middle = new(0, 1.15f, 0);

    private static readonly DriverAlbum<View> s_album = new(Size, Take);

    private enum View { FromLeft, FromRight, Shape }

    /// <summary>The kart as it comes from the left, seen from the front and a little from the side.</summary>
    public static Sprite? GetFromLeft(Characters driver) => s_album.Get(driver, View.FromLeft);

    public static Sprite? GetFromRight(Characters driver) => s_album.Get(driver, View.FromRight);

    /// <summary>The latter as a white shape, which the interface can give any colour.</summary>
    public static Sprite? GetShape(Characters driver) => s_album.Get(driver, View.Shape);

    private static byte[] Take(ModelPictures studio, CharacterDefinition driver, View view)
    {
        Mesh kart = Engine.Resources.Load<Model>("portrait_" + driver.Tag)!.Mesh(0);
        Vector3 way = Vector3.Transform(Vector3.UnitZ, Maths.AngleAxis(view == View.FromLeft ? Turn : -Turn, Vector3.UnitY));
        byte[] pixels = studio.Take(kart, s_middle + (way * 8.5f) + new Vector3(0, 1.8f, 0), s_middle, Height);
        for (int i = 0; view == View.Shape && i < pixels.Length; i++)
        {
            pixels[i] = pixels[i | 3];
        }
        return pixels;
    }
}
