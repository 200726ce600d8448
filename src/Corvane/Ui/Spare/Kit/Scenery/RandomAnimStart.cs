namespace Corvane.Ui.Kit;

/// <summary>Lets each copy of an animated model begin somewhere else in its clip, so that they do not move in step.</summary>
public sealed class RandomAnimStart : Component
{
    protected override void Start()
    {
        if (GetComponent<ClipPlayer>() is { Clip: { } clip } player)
        {
            player[clip.Name].NormalizedTime = Random.Shared.NextSingle();
        }
    }
}
