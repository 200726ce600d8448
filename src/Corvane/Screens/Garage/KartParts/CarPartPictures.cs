using System.Collections;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Pictures of kart parts, taken of their models when they are first needed. Those of one kart are kept until another one is dressed.</summary>
public static class CarPartPictures
{
    private const int Size = 144;

    private static readonly Vector3 s_way = Vector3.Normalize(new Vector3(-0.75f, 0.55f, 0.8f));
    private static readonly Dictionary<CarPart, Sprite> s_pictures = [];
    private static Characters s_driver;
    private static ModelPictures? s_studio;
    private static SceneRenderer? s_takenFor;

    /// <summary>The part before nothing; null without a picture to show it in.</summary>
    /// <param name="part">The part.</param>
    /// <param name="driver">Whose colours it has; 0 for the driver whose kart it fits.</param>
    public static Sprite? Get(CarPartDefinition part, Characters driver = 0)
    {
        driver = driver == 0 ? part.Character : driver;
        if (SceneRenderer.Current is not { } renderer)
        {
            return null;
        }
        if (!ReferenceEquals(renderer, s_takenFor))
        {
            (s_takenFor, s_studio, s_driver) = (renderer, new ModelPictures(renderer, Size), 0);
        }
        if (driver != s_driver)
        {
            s_driver = driver;
            s_pictures.Clear();
        }
        if (!s_pictures.TryGetValue(part.CarPart, out Sprite? picture))
        {
            s_pictures[part.CarPart] = picture = Sprite.FromPixels(Take(part, CharacterDefinition.Get(driver)!), Size, Size);
        }
        return picture;
    }

    /// <summary>Takes one picture a frame while a cover still hides the page that shows them.</summary>
    public static IEnumerator TakeAhead(IReadOnlyList<CarPartDefinition> parts, Characters driver)
    {
        foreach (CarPartDefinition part in parts)
        {
            Get(part, driver);
            yield return null;
        }
    }

    private static byte[] Take(CarPartDefinition part, CharacterDefinition driver)
    {
        SceneObject template = CarPartsManager.GetCarPartAssetName(part.CarPart, part.Character == driver.CharacterID ? null : driver.Tag).Asset<SceneObject>()!;
        Mesh mesh = template.GetComponent<CarPartModel>()!.Model.Asset<Model>()!.MakeMesh(0);
        (Vector3 centre, Vector3 extents) = mesh.Bounds;
        Vector3 way = part.CarPartType switch
        {
            CarPartType.Rear => s_way * new Vector3(1, 1, -1),
            CarPartType.Wheels => Vector3.Normalize(new Vector3(1, 0.35f, 0.7f)),
            _ => s_way,
        };
        return s_studio!.Take(mesh, centre + (way * 8), centre, extents.Length() * (part.CarPartType == CarPartType.Wheels ? 2.1f : 1.5f));
    }
}
