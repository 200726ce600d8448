using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Keeps pictures of drivers, each taken when it is first needed, as long as there is the renderer that took them.</summary>
/// <param name="size">Width and height of a picture.</param>
/// <param name="take">Takes a view of a driver as pixels.</param>
/// <param name="isPassing">Pictures are let go once nobody shows them, since few of them are ever seen again.</param>
internal sealed class DriverAlbum<TView>(int size, Func<ModelPictures, CharacterDefinition, TView, byte[]> take, bool isPassing = false)
{
    private readonly Dictionary<(Characters, TView), WeakReference<Sprite>> m_pictures = [];
    private readonly List<Sprite> m_kept = [];
    private ModelPictures? m_studio;
    private SceneRenderer? m_takenFor;

    /// <summary>Null without a picture to show it in.</summary>
    public Sprite? Get(Characters driver, TView view)
    {
        if (SceneRenderer.Current is not { } renderer || driver == 0 || CharacterDefinition.GetOrFirst(driver) is not { } definition)
        {
            return null;
        }
        if (!ReferenceEquals(renderer, m_takenFor))
        {
            (m_takenFor, m_studio) = (renderer, new ModelPictures(renderer, size));
            m_pictures.Clear();
            m_kept.Clear();
        }
        if (m_pictures.GetValueOrDefault((driver, view))?.TryGetTarget(out Sprite? taken) == true)
        {
            return taken;
        }
        Sprite picture = Sprite.FromPixels(take(m_studio!, definition, view), size, size);
        m_pictures[(driver, view)] = new WeakReference<Sprite>(picture);
        if (!isPassing)
        {
            m_kept.Add(picture);
        }
        return picture;
    }
}
