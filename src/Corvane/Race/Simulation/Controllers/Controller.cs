using Corvane.Race.Net;

namespace Corvane.Race.Simulation;

/// <summary>Acts for one racer.</summary>
public abstract class Controller : Component
{
    public Character Character { get; private set; } = null!;

    public int CharacterSessionIndex { get; private set; } = -1;

    /// <summary>The racer's player; before the racer has one, that of this device.</summary>
    protected SessionPlayer? CharacterSessionPlayer => Character != null && CharacterSessionIndex >= 0 ? Character.SessionPlayer : SessionManager.CurrentSession?.LocalPlayer;

    /// <summary>Takes a racer over that is complete but for its controllers.</summary>
    public virtual void Initialise(Character character) => (Character, CharacterSessionIndex) = (character, character.CharacterSessionIndex);
}
