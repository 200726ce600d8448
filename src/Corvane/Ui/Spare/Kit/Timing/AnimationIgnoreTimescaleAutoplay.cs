namespace Corvane.Ui.Kit;

/// <summary>Plays the clip of its object whenever that is shown, also while the game is paused.</summary>
public sealed class AnimationIgnoreTimescaleAutoplay : Component
{
    private readonly ClipPlayer? m_animation;

    protected override void OnEnable()
    {
        ClipPlayer player = m_animation.OrNull() ?? GetComponent<ClipPlayer>()!;
        player.UsesRealTime = true;
        player.Play();
    }

    protected override void OnDisable() => (m_animation.OrNull() ?? GetComponent<ClipPlayer>())!.Stop();
}
