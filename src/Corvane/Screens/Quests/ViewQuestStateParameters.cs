using Corvane.Backend.Player;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>A place for quests, with the quest that is there.</summary>
public sealed class ViewQuestStateParameters(QuestSlot slot, QuestState? quest) : ViewParameters
{
    public QuestSlot Slot => slot;

    public QuestState? Quest => quest;
}
