namespace Corvane.Ui.Feedback;

/// <summary>Lets toasts wait as long as it is on the screen: a page that celebrates something, or one whose tabs they would cover.</summary>
public sealed class FeedbackMessageHold : Component
{
    private static int s_active;

    public static bool IsAnyActive => s_active > 0;

    protected override void OnEnable() => s_active++;

    protected override void OnDisable() => s_active--;
}
