using Corvane.Data.Drivers;
using Corvane.Screens.Garage;

namespace Corvane.Screens.Seasons;

/// <summary>A row of drivers, such as those whom a league opens.</summary>
public sealed class GatchaCardsLayout : Component
{
    private readonly RectTransform m_unlockedGatchaRoot = null!;
    private readonly string m_characterTemplate = "";
    private readonly List<ViewCharacterDefinition> m_spawnedCharacterViews = [];

    /// <summary>Shows these drivers in place of those before.</summary>
    public void Setup(IReadOnlyCollection<CharacterDefinition> drivers)
    {
        Shutdown();
        foreach (CharacterDefinition driver in drivers)
        {
            ViewCharacterDefinition card = Instantiate(Engine.Resources.Load<SceneObject>(m_characterTemplate)!, m_unlockedGatchaRoot).GetComponent<ViewCharacterDefinition>()!;
            card.Setup(new ViewCharacterDefinitionParameters(driver.CharacterID));
            m_spawnedCharacterViews.Add(card);
        }
    }

    public void Shutdown()
    {
        foreach (ViewCharacterDefinition card in m_spawnedCharacterViews)
        {
            card.Shutdown();
            DestroyImmediate(card.SceneObject);                             // else both rows are seen for a frame
        }
        m_spawnedCharacterViews.Clear();
    }
}
