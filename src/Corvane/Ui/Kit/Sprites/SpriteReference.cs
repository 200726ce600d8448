namespace Corvane.Ui.Kit;

/// <summary>Counts who shows a sprite.</summary>
internal sealed class SpriteReference(string spriteName, Action<string> onUnused) : RefCounter<Sprite?>
{
    protected override Sprite? OnFirstAcquire() => Resources.Load<Sprite>(spriteName);

    protected override void OnLastRelease(Sprite? acquiredValue) => onUnused(spriteName);
}
