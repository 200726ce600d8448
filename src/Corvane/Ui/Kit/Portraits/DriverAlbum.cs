using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Keeps pictures of drivers, each taken when it is first needed, as long as there is the renderer that took them.</summary>
/// <param name="size">Width and height of a picture.</param>
/// <param name="take">Takes a view of a driver as pixels.</param>
internal sealed class DriverAlbum<TView>(int size, Func<ModelPictures, CharacterDefinition, TView, byte[]> take)
{
    private readonly Dictionary<(Characters, TView), Sprite> m_pictures = [];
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
        }
        if (!m_pictures.TryGetValue((driver, view), out Sprite? picture))
        {
            m_pictures[(driver, view)] = picture = Sprite.FromPixels(take(m_studio!, definition, view), size, size);
        }
        return picture;
    }
}
