/*
 * Drives the object's clip player in real time. Each request to play goes through Play, which
 * restarts the player at a signed speed and sets m_isWaiting. LateUpdate then watches the player
 * and invokes m_onComplete once when it no longer plays. A clip cut short by one of the stop
 * actions is reported in the same way, whereas disabling the component drops the wait.
 */
namespace Corvane.Ui.Kit;

/// <summary>Lets a scene play clips in real time, forwards and backwards, and tells when one has ended.</summary>
public sealed class AnimationUtilities : Component
{
    private readonly ClipPlayer? m_animation;
    private readonly AnimationClip? m_initialClip;
    private readonly EngineEvent m_onComplete = new();
    private bool m_isWaiting;

    public bool IsPlaying => Player.IsPlaying;

    private ClipPlayer Player => m_animation.OrNull() ?? GetComponent<ClipPlayer>()!;

    public void Action_PlayClipForwards(AnimationClip clip) => Play(clip, 1);

    public void Action_PlayClipBackwards(AnimationClip clip) => Play(clip, -1);

    /// <summary>Plays it only if another one was played last.</summary>
    public void Action_PlayClipForwardsIfNew(AnimationClip clip)
    {
        if (clip != Player.Clip)
        {
            Play(clip, 1);
        }
    }

    public void Action_PlayClipBackwardsIfNew(AnimationClip clip)
    {
        if (clip != Player.Clip)
        {
            Play(clip, -1);
        }
    }

    /// <summary>Shows how a clip ends.</summary>
    public void Action_CompleteClip(AnimationClip clip)
    {
        Play(clip, 1);
        Action_StopAndComplete();
    }

    public void Action_StopAndReset()
    {
        Player.Rewind();
        Player.Stop();
    }

    public void Action_StopAndComplete()
    {
        if (Player.Clip is { } clip)
        {
            ClipState state = Player[clip.Name];
            // A clip played backwards ends at its beginning, so a speed of -1 gives 0 here and a
            // speed of 1 gives 1.
            state.NormalizedTime = state.Speed > 0 ? 1 : 0;
            // The pose has to be applied by hand, as the player is stopped next and would not get
            // there by itself.
            state.Sample();
            Player.Stop();
        }
    }

    protected override void OnEnable()
    {
        Player.UsesRealTime = true;
        Player.Clip = m_initialClip.OrNull() ?? Player.Clip;
    }

    protected override void OnDisable() => m_isWaiting = false;

    protected override void LateUpdate()
    {
        if (m_isWaiting && !Player.IsPlaying)
        {
            m_isWaiting = false;
            m_onComplete.Invoke();
        }
    }

    private void Play(AnimationClip clip, float speed)
    {
        Player.Stop();
        Player.Clip = clip;
        Player[clip.Name].Speed = speed;
        Player.Play(clip.Name);
        m_isWaiting = true;
    }
}
