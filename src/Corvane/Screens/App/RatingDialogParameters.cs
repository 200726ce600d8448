using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>How often the player was asked for a rating, and what follows each answer.</summary>
public sealed class RatingDialogParameters(RatingStage stage, Action navigateToStore, Action remind, Action neverReshow) : GuiPageParameters
{
    public RatingStage AppRatingStage => stage;

    public Action NavigateToStoreCallback => navigateToStore;

    public Action RemindCallback => remind;

    public Action NeverReshowCallback => neverReshow;
}
