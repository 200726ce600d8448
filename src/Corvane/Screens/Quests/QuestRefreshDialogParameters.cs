using Corvane.Backend.Player;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Quests;

/// <summary>The quest that the player wants to exchange.</summary>
public sealed class QuestRefreshDialogParameters(QuestState quest, string description) : GuiPageParameters
{
    public QuestState Quest => quest;

    public string Description => description;
}
