using Corvane.Meta.Roster;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Pictures of the parts of one kart, taken of their models when they are first needed.</summary>
public sealed class CarPartPictures : IDisposable
{
    private const int Size = 240;

    private static readonly Vector3 s_way = Vector3.Normalize(new Vector3(-0.75f, 0.55f, 0.8f));

    private readonly Dictionary<CarPart, Sprite> m_pictures = [];
    private ModelPictures? m_studio;

    /// <summary>The part before nothing; null without a picture to show it in.</summary>
    public Sprite? Get(CarPart part, CarPartType type)
    {
        if (SceneRenderer.Current is not { } renderer)
        {
            return null;
        }
        if (!m_pictures.TryGetValue(part, out Sprite? picture))
        {
            SceneObject template = Engine.Resources.Load<SceneObject>(CarPartsManager.GetCarPartAssetName(part, null))!;
            Mesh mesh = Engine.Resources.Load<Model>(template.GetComponent<CarPartModel>()!.Model)!.Mesh(0);
            (Vector3 centre, Vector3 extents) = mesh.Bounds;
            Vector3 way = type == CarPartType.Rear ? s_way * new Vector3(1, 1, -1) : type == CarPartType.Wheels ? Vector3.Normalize(new Vector3(1, 0.35f, 0.7f)) : s_way;
            m_studio ??= new ModelPictures(renderer.Gl, Size);
            m_pictures[part] = picture = Sprite.FromPixels(m_studio.Take(mesh, centre + (way * 8), centre, extents.Length() * 1.75f), Size, Size);
        }
        return picture;
    }

    public void Dispose()
    {
        foreach (Sprite picture in m_pictures.Values)
        {
            EngineObject.Destroy(picture);
        }
        m_pictures.Clear();
        m_studio?.Dispose();
        m_studio = null;
    }
}
