using System.Globalization;
using Corvane.Backend;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>What a live event is like inside, for developers, who can join it and take what it has brought.</summary>
public sealed class ViewDebugEvent : ViewBase<ViewDebugEventParameters>
{
    private EventInstance m_instance = null!;

    public Bindable<string> TextLeft { get; } = new("");

    public Bindable<string> TextRight { get; } = new("");

    public void Action_ButtonCL() => m_instance.ClaimReward();

    public void Action_ButtonEN() => m_instance.EnrolInEvent(m_instance.EnrolmentCost);

    protected override void OnSetup(ViewDebugEventParameters parameters)
    {
        m_instance = parameters.Instance;
        Show();
    }

    protected override void OnEnable() => TimerManager.OnIntervalOneSecondEvent += Show;

    protected override void OnDisable() => TimerManager.OnIntervalOneSecondEvent -= Show;

    private void Show()
    {
        EventInstance one = m_instance;
        string flags = string.Concat(one.IsDoingWork ? "S" : "", one.IsVisible ? "V" : "", one.IsRestricted ? "R" : "", one.IsPayToEnrol ? "P" : "");
        TextLeft.Value = string.Create(CultureInfo.InvariantCulture,
            $"ID: {one.EventId}\nState: {one.State}\nFlags: {flags}\nNext Change: {one.NextStateChangeTime - ServerTime.CurrentTime:d\\.hh\\:mm\\:ss}\nIsEnrolled: {one.IsEnrolled}{(one.IsEnrolledOnServer ? " *s*" : "")}\n{one.GetVisualType()}");
        TextRight.Value = string.Create(CultureInfo.InvariantCulture,
            $"HasRewardToDisplay: {one.HasRewardToDisplay}\nHasRewardsToClaim: {one.HasRewardToClaim()}\nRewardToDisplay: {one.NextProgressRewardToDisplay}\nScore: {one.Score}");
    }
}
