using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>What all players have reached together in an event, and the step that they are working on.</summary>
public sealed class ViewCommunityEventInstance : ViewBase<ViewCommunityEventInstanceParameters>
{
    public Bindable<string> EventName { get; } = new("");

    public Bindable<string> Contribution { get; } = new("");

    /// <summary>How far the step is done, from 0 to 1.</summary>
    public Bindable<float> ContributionShare { get; } = new();

    protected override void OnSetup(ViewCommunityEventInstanceParameters parameters)
    {
        if (parameters.EventInstance is not { } instance)
        {
            (EventName.Value, Contribution.Value, ContributionShare.Value) = ("", "", 0);
            return;
        }
        int before = instance.PreviousContributionTarget, target = instance.CurrentContributionTarget;
        EventName.Value = StringTable.GetString(instance.Definition.NameID);
        Contribution.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, instance.TotalContribution, target);
        ContributionShare.Value = target > before ? Math.Clamp((float)(instance.TotalContribution - before) / (target - before), 0, 1) : 0;
    }
}
