using Corvane.Backend.Player;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>The offer that the player wants.</summary>
public sealed class ConfirmPurchaseDialogParameters(StoreBundles storeBundle, PlayerEventState? eventEnrolment = null) : GuiPageParameters
{
    public StoreBundles StoreBundleID => storeBundle;

    /// <summary>The player's part in the event that makes the offer; null for what is always on offer.</summary>
    public PlayerEventState? EventEnrolmentState => eventEnrolment;

    /// <summary>The player has just bought the same: keys begin at the way back, so that nobody who only presses on buys it once more.</summary>
    public bool IsAgain { get; init; }
}
