using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Hands out sprites that are chosen while the game runs, and forgets those that nobody shows any more.</summary>
public sealed class SpriteProvider : ComponentSingleton<SpriteProvider>
{
    /// <summary>Stands in for a sprite that is missing, so that the fault is seen and the page still works.</summary>
    public const string DefaultMissingSprite = "zarnox_error";

    private readonly Dictionary<string, SpriteReference> m_spriteReferenceLookup = [];
    private readonly HashSet<string> m_spritesToUnload = [];

    /// <summary>The sprite of a name, for one user more; null for no name.</summary>
    public Sprite? Acquire(string? spriteName)
    {
        if (string.IsNullOrWhiteSpace(spriteName))
        {
            return null;
        }
        if (!m_spriteReferenceLookup.TryGetValue(spriteName, out SpriteReference? reference))
        {
            m_spriteReferenceLookup[spriteName] = reference = new SpriteReference(spriteName, QueueSpriteForUnload);
        }
        return reference.Acquire().OrNull() ?? Resources.Load<Sprite>(DefaultMissingSprite);
    }

    /// <summary>Ends one use. A name that nobody has asked for changes nothing.</summary>
    public void Release(string? spriteName) => m_spriteReferenceLookup.GetValueOrDefault(spriteName ?? "")?.Release();

    /// <summary>Waits for the end of the frame: lists and pages often let go of a sprite and take it again at once.</summary>
    private void QueueSpriteForUnload(string spriteName)
    {
        if (m_spritesToUnload.Add(spriteName) && m_spritesToUnload.Count == 1 && SceneObject.ActiveInHierarchy)
        {
            StartRoutine(HandleUnloads());
        }
    }

    private IEnumerator HandleUnloads()
    {
        yield return new WaitForEndOfFrame();
        foreach (string spriteName in m_spritesToUnload)
        {
            if (m_spriteReferenceLookup[spriteName].RefCount == 0)
            {
                Resources.Unload<Sprite>(spriteName);
            }
        }
        m_spritesToUnload.Clear();
    }
}
