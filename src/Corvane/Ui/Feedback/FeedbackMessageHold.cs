namespace Corvane.Ui.Feedback;

/// <summary>On a page that celebrates something: toasts wait until the player has left it.</summary>
public sealed class FeedbackMessageHold : Component
{
}
