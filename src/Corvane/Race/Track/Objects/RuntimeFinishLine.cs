using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>The line that ends laps and, after the last one, a racer's race.</summary>
public sealed class RuntimeFinishLine : Visitable
{
    /// <summary>Comes when a finish line starts.</summary>
    public static event Action<RuntimeFinishLine>? OnFinishLineLoaded;

    /// <summary>Ends the race of a racer that this device simulates.</summary>
    public void TriggerEndOfRace(CharacterBase character)
    {
        character.OnCharacterFinished();
        Session? session = SessionManager.CurrentSession;
        session?.PlayerFinished(character.CharacterSessionIndex, session.FixedServerTimeMilliseconds);
    }

    protected override void Start() => OnFinishLineLoaded?.Invoke(this);
}
