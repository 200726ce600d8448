using System.Collections;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>Fills up with each broken machine, and runs down again while the power-up lasts that enough of them bring.</summary>
public sealed class GrimbotBlastLeaderEventView : ViewBase
{
    private readonly EngineEvent m_onBuildUp = new();
    private readonly EngineEvent m_onBuildUpComplete = new();
    private readonly EngineEvent m_onBoost = new();
    private readonly RectTransform m_fill = null!;
    private Routine? m_burnDownRoutine;

    public Bindable<bool> IsEnabled { get; } = new();

    public Bindable<bool> IsBuildUpComplete { get; } = new();

    public Bindable<bool> IsBoosting { get; } = new();

    public Bindable<int> CurrentBuildUp { get; } = new();

    public Bindable<int> TargetBuildUp { get; } = new();

    public Bindable<string> Progress { get; } = new("");

    public Bindable<Sprite?> PowerupIcon { get; } = new();

    protected override void OnSetup(ViewParameters? viewParams)
    {
        GrimbotBlastLeaderEvent? blast = null;
        IsEnabled.Value = RaceScene.Player?.TryGetModifierEvent(out blast) == true;
        if (blast is null)
        {
            return;
        }
        PowerupIcon.Value = GlimletManager.GetRaceSpriteFor(blast.Glimlet);
        Show(blast.CurrentBuildUp, blast.TargetBuildUp);
        blast.OnBuildUpUpdate += Show;
        blast.OnPowerUpStart += Boost;
        AtShutdown(() =>
        {
            blast.OnBuildUpUpdate -= Show;
            blast.OnPowerUpStart -= Boost;
        });
    }

    protected override void OnDestroy() => Shutdown();

    private void Show(int current, int target)
    {
        if (IsBuildUpComplete)
        {
            return;
        }
        bool grows = current > CurrentBuildUp;
        (CurrentBuildUp.Value, TargetBuildUp.Value) = (current, target);
        Fill(target > 0 ? (float)current / target : 0);
        Progress.Value = $"{current}/{target}";
        if (current == target)
        {
            IsBuildUpComplete.Value = true;
            m_onBuildUpComplete.Invoke();
        }
        else if (grows)
        {
            m_onBuildUp.Invoke();
        }
    }

    private void Boost(long milliseconds)
    {
        IsBoosting.Value = true;
        m_onBoost.Invoke();
        StopRoutine(m_burnDownRoutine);
        m_burnDownRoutine = StartRoutine(BurnDown(TimeUtils.DeltaMillisecondsToSeconds(milliseconds)));
    }

    private void Fill(float share) => m_fill.AnchorMax = new Vector2(share, 1);

    private IEnumerator BurnDown(float seconds)
    {
        for (float time = 0; time < seconds; time += Time.Delta)
        {
            Fill(1 - (time / seconds));
            yield return null;
        }
        IsBuildUpComplete.Value = IsBoosting.Value = false;
        Show(0, TargetBuildUp);
    }
}
