namespace Corvane.Ui.Framework;

/// <summary>Moves its element as the look says once the frame has closed around the control.</summary>
public sealed class OnUISelectionPlayClip : ModifiedOnUISelection
{
    private readonly ClipPlayer m_animation = null!;

    public override void OnActivate(QXButtonHighlightCustomisations look) => Play(look);

    public override void OnHighlightBegin(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current) => Rest();

    public override void OnHighlightUpdated(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current, float lerpValue) { }

    public override void OnHighlightEnd(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current) => Play(current);

    public override void OnDeactivate(QXButtonHighlightCustomisations look) => Rest();

    private void Play(QXButtonHighlightCustomisations look)
    {
        m_animation.Clip = look.AnimationClip;
        if (look.AnimationClip != null)
        {
            m_animation.Play();
        }
    }

    private void Rest()
    {
        m_animation.Rewind();
        m_animation.Stop();
    }
}
