using Corvane.Backend.Player;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Quests;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Server.Accounts;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The list of quests over the home page, with the real server behind it.</summary>
public sealed class QuestPageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_quest_is_replaced_in_its_row_and_the_next_one_has_to_wait()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        QuestsWidget list = Scenes.FindComponent<QuestsWidget>()!;
        list.Action_OnOpen();
        QuestStateView row = list.GetComponentInChildren<QuestStateView>()!;
        string before = row.QuestDescription;
        Assert.NotEqual("", before);

        QuestRefreshDialog dialog = Ask(row);
        Assert.Equal((row.QuestName.Value, true), (dialog.QuestName.Value, dialog.CanReplace.Value));
        dialog.Action_ConfirmDismiss();
        Assert.True(m_game.RunUntil(() => dialog == null || !dialog.CanReplace));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty && row.QuestDescription != before));

        Assert.False(Ask(row).CanReplace);
        DialogSystem.Instance.CurrentPage!.GoBack();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty));
        list.Action_OnClose();
        Assert.False(list.IsOpen);
    }

    [Fact]
    public void Before_their_level_the_quests_name_it_and_with_it_their_rows_come_one_after_the_other()
    {
        m_game.Frames(60);
        (ActiveQuestsAndEventsWidget panel, QuestsWidget list) = (Scenes.FindComponent<ActiveQuestsAndEventsWidget>()!, Scenes.FindComponent<QuestsWidget>()!);
        panel.GetComponentInChildren<QXButton>()!.Press();
        m_game.Frames(30);
        Assert.Equal((false, "Race to reach level 2: it brings quests"), (list.IsOpen.Value, Scenes.FindComponent<ViewGeneralFeedbackMessage>()!.Message.Value));

        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Level).Amount = 2);
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        DialogSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(() => panel is { PlayerHasQuestAccess.Value: true, ShowsEvent.Value: false }));
        Assert.True(panel.GetComponentInChildren<QXButton>()!.Press());
        Assert.Equal(4, InterfaceSounds.During(40, m_game.Frames).Count(sound => sound == "count_up"));

        // opened again on its way back, it stays
        list.Action_OnClose();
        m_game.Frames(2);
        list.Action_OnOpen();
        m_game.Frames(40);
        Assert.True(list.IsSeen);
        list.Action_OnClose();
        m_game.Frames(20);
        Assert.False(list.IsSeen);

        // among the events the same list stands still
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.events_page);
        m_game.Frames(90);
        m_game.Press(KeyCode.E);
        Assert.NotNull(MenuSystem.Instance.CurrentPage!.GetComponentInChildren<QuestsWidget>());
        m_game.Press(KeyCode.E);
        Assert.DoesNotContain(m_game.Written, line => line.Contains("Exception"));
    }

    /// <summary>The player is at home by what this device has kept when the login tells of the rest.</summary>
    [Fact]
    public void Home_shows_the_quests_and_the_driver_that_the_player_has_since_another_device()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        (QuestsWidget quests, CarPartPreviewController stage) = (Scenes.FindComponent<QuestsWidget>()!, Scenes.FindComponent<HomeStage>()!.GetComponentInChildren<CarPartPreviewController>()!);
        Assert.Equal((false, Characters.Zephro), (quests.CanCollect.Value, stage.CharacterID));
        StateServerApi.PlayerState state = OnlineGame.Player.ToRecord();
        state.Quests![0]!.Status = QuestStatus.Complete;
        StateServerApi.SlotsCharacter?[] team = state.CharacterLoadouts!.Single(one => one!.Type == CharacterLoadout.Loadout1)!.CharacterSlots!;
        (team[0]!.Character, team[1]!.Character) = (team[1]!.Character, team[0]!.Character);
        PlayerStateManager.Instance!.RefreshFromAccountState(state);
        Assert.Equal((true, team[0]!.Character), (quests.CanCollect.Value, stage.CharacterID));

        // a login after a broken connection brings nothing new, and takes nothing from whoever is in the garage
        CharactersManager.Instance!.SwitchCharacterCache(CharacterLoadout.Loadout1, team[0]!.Character, team[1]!.Character);
        PlayerStateManager.Instance.RefreshFromAccountState(state);
        Assert.Equal(team[1]!.Character, CharactersManager.Instance.GetCurrentCharacter());
    }

    [Fact]
    public void Collect_takes_all_finished_quests_and_leads_through_their_boxes_back_home()
    {
        m_game.Change(state =>
        {
            foreach (StateServerApi.QuestState quest in state.Quests!.OfType<StateServerApi.QuestState>().Take(3))
            {
                (quest.Status, quest.Progress) = (QuestStatus.Complete, 1);     // an older version did not ask for more
            }
        });
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        QuestsWidget list = Scenes.FindComponent<QuestsWidget>()!;
        Vector3 eye = Camera.Main!.Transform.LocalPosition;
        list.Action_OnOpen();
        m_game.Frames(20);
        List<QuestStateView> rows = [];
        list.GetComponentsInChildren(includeInactive: false, rows);
        QuestStateView[] finished = [.. rows.Where(row => row.IsComplete)];
        Assert.Equal([1, 1, 1], finished.Select(row => row.NormalisedQuestProgress.Value));

        // a quest's own button takes it alone, and leads back to the list
        finished[0].CollectQuest();
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_bundle_opening", CurrentState: GuiPage.State.Showing }));
        for (int i = 0; i < 10 && MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_bundle_opening" }; i++)
        {
            m_game.Press(KeyCode.Return);
            m_game.Frames(40);
        }
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing }));
        Assert.Equal((true, 2), (list.IsOpen.Value, rows.Count(row => row.IsComplete)));
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
        int presses = 0;
        for (; list.IsOpen && presses < 20; presses++)
        {
            m_game.Press(KeyCode.Escape);
            m_game.Frames(40);                                              // a player who does not want to see the cards
        }
        Assert.InRange(presses, 2, 3);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing }));
        Assert.Equal((eye, false), (Camera.Main!.Transform.LocalPosition, list.IsSeen.Value));
        Assert.DoesNotContain(m_game.Written, line => line.Contains("cannot start"));
        Assert.DoesNotContain(QuestsManager.AllQuestSlots, slot => QuestsManager.GetQuest(slot)?.PredictedStatus == QuestStatus.Complete);
    }

    private QuestRefreshDialog Ask(QuestStateView row)
    {
        row.Action_DismissQuest();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        return DialogSystem.Instance.CurrentPage!.GetComponent<QuestRefreshDialog>()!;
    }
}
