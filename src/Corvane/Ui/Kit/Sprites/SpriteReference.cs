using Corvane.Data;

namespace Corvane.Ui.Kit;

/// <summary>Counts who shows a sprite.</summary>
internal sealed class SpriteReference(string spriteName, Action<string> onUnused) : RefCounter<Sprite?>
{
    protected override Sprite? OnFirstAcquire() => spriteName.Asset<Sprite>();

    protected override void OnLastRelease(Sprite? acquiredValue) => onUnused(spriteName);
}
