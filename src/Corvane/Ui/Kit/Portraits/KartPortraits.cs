using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Pictures of the drivers in their karts, taken of their models when they are first needed; null without a picture to show them in.</summary>
public static class KartPortraits
{
    private const int Size = 640;
    private const float Height = 3.6f;
    private const float Turn = 37;

    private static readonly Vector3 s_middle = new(0, 1.15f, 0);

    /// <summary>Where the parts of each kind sit: front and rear on the body, wheels at its corners.</summary>
    private static readonly Dictionary<CarPartType, (string Recipe, Matrix4x4[] Places)> s_places = new()
    {
        [CarPartType.Front] = ("kart_front", [Matrix4x4.Identity]),
        [CarPartType.Rear] = ("kart_rear", [Matrix4x4.Identity]),
        [CarPartType.Wheels] = ("wheel", [.. Wheels(new Vector3(0.34f, 0.33f, 0.33f), 0.95f), .. Wheels(new Vector3(0.46f, 0.42f, 0.42f), -0.82f)]),
    };

    private static readonly DriverAlbum<View> s_album = new(Size, Take);

    /// <summary>Each race brings others, with parts of their own.</summary>
    private static readonly DriverAlbum<View> s_rivals = new(Size, Take, isPassing: true);

    private enum Side { Left, Right, Shape }

    /// <summary>The player's kart with what is fitted to it, as it comes from the left, seen from the front and a little from the side.</summary>
    public static Sprite? GetFromLeft(Characters driver) => s_album.Get(driver, ViewOf(Side.Left, CharactersManager.GetCharacterState(driver).CarParts));

    /// <summary>A kart from the other side, with parts that somebody else may have chosen.</summary>
    public static Sprite? GetFromRight(Characters driver, IReadOnlyDictionary<CarPartType, CarPart>? parts = null) => s_rivals.Get(driver, ViewOf(Side.Right, parts));

    /// <summary>The latter as a white shape, which the interface can give any colour.</summary>
    public static Sprite? GetShape(Characters driver) => s_album.Get(driver, new View(Side.Shape));

    private static View ViewOf(Side side, IReadOnlyDictionary<CarPartType, CarPart>? parts) =>
        new(side, parts?.GetValueOrDefault(CarPartType.Front) ?? 0, parts?.GetValueOrDefault(CarPartType.Rear) ?? 0, parts?.GetValueOrDefault(CarPartType.Wheels) ?? 0);

    private static byte[] Take(ModelPictures studio, CharacterDefinition driver, View view)
    {
        Vector3 way = Vector3.Transform(Vector3.UnitZ, Maths.AngleAxis(view.Side == Side.Left ? Turn : -Turn, Vector3.UnitY));
        byte[] pixels = studio.Take(Compose(driver, view), s_middle + (way * 8.5f) + new Vector3(0, 1.8f, 0), s_middle, Height);
        for (int i = 0; view.Side == Side.Shape && i < pixels.Length; i++)
        {
            pixels[i] = pixels[i | 3];
        }
        return pixels;
    }

    /// <summary>The driver in its kart; a plain one where a part is not known.</summary>
    private static Mesh Compose(CharacterDefinition driver, View view)
    {
        CarPartDefinition?[] parts = [CarPartDefinition.Get(view.Front), CarPartDefinition.Get(view.Rear), CarPartDefinition.Get(view.Wheels)];
        if (parts.Contains(null))
        {
            return ("portrait_" + driver.Tag).Asset<Model>()!.MakeMesh(0);
        }
        (List<MeshVertex> vertices, List<int> triangles) = ([], []);
        Add("racer_" + driver.Tag, Matrix4x4.Identity);
        foreach (CarPartDefinition part in parts.OfType<CarPartDefinition>())
        {
            (string recipe, Matrix4x4[] places) = s_places[part.CarPartType];
            string family = part.CarPartCategory switch
            {
                CarPartCategory.Speed or CarPartCategory.SpeedGold => "speed",
                CarPartCategory.Tech or CarPartCategory.TechGold => "technique",
                CarPartCategory.Power or CarPartCategory.PowerGold => "power",
                _ => "neutral",
            };
            Array.ForEach(places, place => Add($"{recipe}_{family}_{(part.IsGold ? "gold" : driver.Tag)}", place));
        }
        return new Mesh([.. vertices], [.. triangles]);

        void Add(string model, Matrix4x4 place)
        {
            (MeshVertex[] corners, int[] faces) = model.Asset<Model>()!.Data(0).Merge();
            int first = vertices.Count;
            vertices.AddRange(corners.Select(corner => ModelData.Transformed(corner, place)));
            triangles.AddRange(faces.Select(corner => first + corner));
        }
    }

    /// <summary>A pair of wheels; the left one is turned round.</summary>
    private static Matrix4x4[] Wheels(Vector3 scale, float ahead) =>
    [
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(MathF.PI) * Matrix4x4.CreateTranslation(-0.8f, scale.Y, ahead),
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(0.8f, scale.Y, ahead),
    ];

    private readonly record struct View(Side Side, CarPart Front = 0, CarPart Rear = 0, CarPart Wheels = 0);
}
