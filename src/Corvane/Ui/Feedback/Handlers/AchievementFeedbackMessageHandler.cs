using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells what the player has achieved, as soon as toasts can be seen.</summary>
public sealed class AchievementFeedbackMessageHandler : Component
{
    /// <summary>Who comes back from another device has done more than anybody wants to read.</summary>
    private const int MostAtOnce = 3;

    protected override void OnEnable()
    {
        AchievementsManager.OnReached += Tell;
        Tell();
    }

    protected override void OnDisable() => AchievementsManager.OnReached -= Tell;

    private static void Tell()
    {
        (Deed Deed, int Step)[] reached = ProcessManager.GetSystemSafe<AchievementsManager>()?.TakeUntold() ?? [];
        if (reached.Length > MostAtOnce)
        {
            Tell(StringTable.GetString("FEEDBACK_ACHIEVEMENTS", reached.Length), "", 0, reached.Length);
            return;
        }
        foreach ((Deed deed, int step) in reached)
        {
            Tell(deed.NameOf(step), StringTable.GetString(deed.Measure), step > 0 ? deed.Steps[step - 1].Target : 0, deed.Steps[step].Target);
        }
    }

    private static void Tell(string title, string description, int before, int target) =>
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress)
        {
            Title = title,
            Description = description,
            Icon = Engine.Resources.Load<Sprite>("icon_achievements"),
            Before = before,
            After = target,
            Requirement = target,
        });
}
