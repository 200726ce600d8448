using System.Collections;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Lets a bar run from where the player was to where it is now.</summary>
public sealed class ViewProgressFeedbackMessage : ViewFeedbackMessage
{
    /// <summary>Large numbers run faster than ticks can be told apart.</summary>
    private const float SecondsBetweenTicks = 0.1f;

    /// <summary>So long a goal that was reached stands there before the one behind it takes its place.</summary>
    private const float SecondsBeforeNext = 1;

    private readonly float m_timeToApplyDelta = 1;
    private readonly QXAudioTypes m_onApplyDeltaAudioType;
    private Routine? m_count;
    private int m_done;
    private double m_tickedAt;
    private bool m_hasNext;

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    public Bindable<Sprite?> Icon { get; } = new();

    /// <summary>The sign of a badge, which lies on the icon.</summary>
    public Bindable<Sprite?> Emblem { get; } = new();

    public Bindable<bool> HasEmblem { get; } = new();

    public Bindable<float> NormalisedProgress { get; } = new();

    /// <summary>Where the bar will stand.</summary>
    public Bindable<float> NormalisedProgressAfter { get; } = new();

    public Bindable<string> ProgressString { get; } = new("");

    public Bindable<bool> IsComplete { get; } = new();

    protected override float ExtraTime => m_hasNext ? SecondsBeforeNext : 0;

    public override void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        base.SetUp(message, from, to);
        var progress = (ProgressFeedbackMessage)message;
        m_hasNext = progress.Next is not null;
        StopRoutine(m_count);
        m_count = StartRoutine(Tell(progress));
    }

    private IEnumerator Tell(ProgressFeedbackMessage progress)
    {
        int requirement = Math.Max(1, progress.Requirement);
        (Title.Value, Icon.Value, NormalisedProgressAfter.Value) = (progress.Title, progress.Icon, Math.Min(1, progress.After / requirement));
        (Description.Value, Emblem.Value, HasEmblem.Value) = (progress.Description, progress.Emblem, progress.Emblem != null);
        (IsComplete.Value, m_done, m_tickedAt) = (false, (int)progress.Before, Time.UnscaledNow);
        yield return CurveSteps.Glide(m_timeToApplyDelta, share => Show(float.Lerp(progress.Before, progress.After, share), requirement));
        if (progress.Next is { } next)
        {
            yield return new WaitForRealSeconds(SecondsBeforeNext);
            yield return Tell(next);
        }
    }

    private void Show(float progress, int requirement)
    {
        int done = (int)Math.Min(progress, requirement);
        if (done == requirement && !IsComplete)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.ChallengesCollectButton);
        }
        else if (done != m_done && Time.UnscaledNow - m_tickedAt >= SecondsBetweenTicks)
        {
            m_tickedAt = Time.UnscaledNow;
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_onApplyDeltaAudioType);
        }
        m_done = done;
        (NormalisedProgress.Value, IsComplete.Value) = (Math.Min(1, progress / requirement), done == requirement);
        ProgressString.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, done, requirement);
    }
}
