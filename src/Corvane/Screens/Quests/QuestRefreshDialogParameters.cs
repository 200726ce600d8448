using Corvane.Backend.Player;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Quests;

/// <summary>The quest that the player wants to exchange.</summary>
public sealed class QuestRefreshDialogParameters(QuestState quest) : GuiPageParameters
{
    public QuestState Quest => quest;
}
