using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Keeps pictures of drivers as long as somebody shows them, each taken when it is first needed.</summary>
/// <param name="size">Width and height of a picture.</param>
/// <param name="model">What the models are called before the driver's tag. Nobody else needs them.</param>
/// <param name="take">Takes a view of a model as pixels.</param>
internal sealed class DriverAlbum<TView>(int size, string model, Func<ModelPictures, Model, TView, byte[]> take)
{
    private readonly Dictionary<(Characters, TView), WeakReference<Sprite>> m_pictures = [];
    private ModelPictures? m_studio;
    private SceneRenderer? m_takenFor;

    /// <summary>Null without a picture to show it in.</summary>
    public Sprite? Get(Characters driver, TView view)
    {
        if (SceneRenderer.Current is not { } renderer || CharacterDefinition.Get(driver) is not { } definition)
        {
            return null;
        }
        if (!ReferenceEquals(renderer, m_takenFor))
        {
            (m_takenFor, m_studio) = (renderer, new ModelPictures(renderer, size));
            m_pictures.Clear();
        }
        if (m_pictures.GetValueOrDefault((driver, view)) is not { } taken || !taken.TryGetTarget(out Sprite? picture))
        {
            picture = Sprite.FromPixels(Take(model + definition.Tag, view), size, size);
            m_pictures[(driver, view)] = new WeakReference<Sprite>(picture);
        }
        return picture;
    }

    /// <summary>Keeps the picture alone: the models of all drivers would take more memory than everything else on their pages.</summary>
    private byte[] Take(string name, TView view)
    {
        Model driver = Engine.Resources.Load<Model>(name)!;
        byte[] pixels = take(m_studio!, driver, view);
        EngineObject.DestroyImmediate(driver.Mesh(0));
        Engine.Resources.Unload<Model>(name);
        return pixels;
    }
}
