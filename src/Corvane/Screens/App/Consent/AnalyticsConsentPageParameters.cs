using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>What follows the player's answer.</summary>
public sealed class AnalyticsConsentPageParameters(Action onAccept, Action onDecline) : GuiPageParameters
{
    public Action OnAccept => onAccept;

    public Action OnDecline => onDecline;
}
