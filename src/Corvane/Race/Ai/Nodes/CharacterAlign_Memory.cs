
/*
 * Adds a character index to the remembered track object; Forget puts it back to its starting value
 * of -1.
 */
namespace Corvane.Race.Ai;

public sealed class CharacterAlign_Memory : TrackHitObject_Memory
{
    public int TargetCharacterIndex { get; set; } = -1;

    public override void Forget()
    {
        base.Forget();
        TargetCharacterIndex = -1;
    }
}
