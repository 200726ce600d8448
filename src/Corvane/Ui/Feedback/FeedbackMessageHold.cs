namespace Corvane.Ui.Feedback;

/// <summary>Lets toasts wait as long as it is on the screen: a page that celebrates something, or one on which they would lie in the way.</summary>
public sealed class FeedbackMessageHold : Component
{
}
