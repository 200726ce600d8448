using Corvane.Backend.Requests;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Game;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The favours with quests and boxes that developers can ask a server for. Friends can reach ours, so it does none.</summary>
public sealed class DeveloperRequestTests
{
    private static readonly Action<Action<bool>>[] s_requests =
    [
        answer => QuestsManager.DebugCompleteQuest(QuestSlot.Slot1, answer),
        answer => QuestsManager.DebugProgressQuest(QuestSlot.Slot1, 1000, answer),
        answer => QuestsManager.DebugUnlockQuest(QuestSlot.Slot1, answer),
        answer => QuestsManager.DebugDismissQuest(QuestSlot.Slot1, answer),
        answer => ChestsManager.DebugAddChest(ChestOrigin.VictorySlot3, answer),
        answer => QuestsManager.DebugCollectQuest(QuestSlot.Slot1, answer),
        answer => ChestsManager.DebugForceOpenChest(ChestOrigin.VictorySlot1, content => answer(content is not null)),
    ];

    [Fact]
    public void Each_reaches_the_server_is_refused_and_is_answered_once()
    {
        using OnlineGame game = OnlineGame.LogIn();
        game.Change(state => Chests.Fill(new Call(game.Server, game.Server.Accounts.All.Single()), state.Chest(ChestOrigin.VictorySlot1), ChestType.ZKRTuneUpSTier01, ChestStatus.Locked));
        List<ErrorCodes?> refusals = [];
        List<bool> answers = [];
        byte[] before = game.Server.Accounts.All.Single().State.encode();
        RESTDispatch.OnError += Hear;
        Array.ForEach(s_requests, ask => ask(answers.Add));
        bool isDone = game.RunUntil(() => answers.Count >= s_requests.Length);
        game.Frames(600);
        RESTDispatch.OnError -= Hear;

        Assert.True(isDone);
        Assert.Equal(Enumerable.Repeat(false, s_requests.Length), answers);
        Assert.Equal([.. Enumerable.Repeat(ErrorCodes.Unknown, 5), ErrorCodes.QuestCollectionWrongStatus, ErrorCodes.ChestLockedCantOpen], refusals);
        Assert.Equal(before, game.Server.Accounts.All.Single().State.encode());
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error));

        void Hear(RequestBehaviour.Status status, QXError? error) => refusals.Add(error?.ErrorCode);
    }

    [Fact]
    public void Without_a_server_each_is_answered_once_too()
    {
        using var game = new InputRig(menus: true);
        List<bool> answers = [];
        Array.ForEach(s_requests, ask => ask(answers.Add));
        game.Frames(600);
        Assert.Equal(Enumerable.Repeat(false, s_requests.Length), answers);
    }
}
