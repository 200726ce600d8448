using System.Collections.Concurrent;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Home;
using Corvane.Screens.Profile;
using Corvane.Screens.Store;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Faults;
using Server.Rules;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>What players buy, and the boxes that come to them by themselves, with the real server.</summary>
public sealed class PurchaseTests : IDisposable
{
    private const StoreBundles EmeraldBox = StoreBundles.StoreChestGlimletS;

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public PurchaseTests() => Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_box_is_paid_for_once_and_opens_at_once()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 120);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.confirm_purchase, new ConfirmPurchaseDialogParameters(EmeraldBox));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        ConfirmPurchaseDialog dialog = Scenes.FindComponent<ConfirmPurchaseDialog>()!;
        Assert.Equal(("120", "70", true), (dialog.Before.Value, dialog.After.Value, dialog.CanPay.Value));
        dialog.ConfirmPurchase();
        dialog.ConfirmPurchase();
        Assert.True(m_game.RunUntil(() => m_game.Seen.Contains("s_menu_bundle_opening") && DialogSystem.Instance.Empty));
        int afterTwoPayments = 20, bestLuck = 30;        // there are prisms in the box, too
        Assert.InRange(OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA), afterTwoPayments + bestLuck + 1, 119);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_loses_the_game_after_paying_sees_at_the_next_start_what_was_in_the_box(bool isAnswered)
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 120);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.confirm_purchase, new ConfirmPurchaseDialogParameters(EmeraldBox));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        long Prisms() => m_game.Server.Accounts.All.Single().State.Resource(Resource.HardCurrencyA).Amount;
        Scenes.FindComponent<ConfirmPurchaseDialog>()!.ConfirmPurchase();
        Assert.True(m_game.RunUntil(() => Prisms() != 120 && (!isAnswered || m_game.Seen.Contains("s_menu_bundle_opening"))));
        m_game.Restart(() => m_game.ChangeSilently(state => state.LastChest = new StateServerApi.LastChest { Cards = [] }));    // as a badge does that was won with it
        Assert.True(m_game.Connect());
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
        Assert.Equal(Data.Store.StoreBundleDefinition.Get(EmeraldBox)!.Name, Scenes.FindComponent<ViewSourcedContent>()!.SourceName);

        // once is enough
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Escape);
            return MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };
        }));
        m_game.Restart();
        Assert.True(m_game.Connect());
        m_game.Frames(300);
        Assert.DoesNotContain("s_menu_bundle_opening", m_game.Seen);
    }

    [Fact]
    public void The_counters_follow_what_is_won_and_what_a_purchase_under_way_will_take()
    {
        var prisms = Scenes.FindComponent<PlayerMainStatsBar>()!.Amounts[Resource.HardCurrencyA];
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 120);
        Assert.Equal(120, prisms.Value);
        ResourceManager.FreezeAllResources(1000);
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 125);
        Assert.Equal(120, prisms.Value);
        ResourceManager.UnfreezeAllResources();
        Assert.Equal(125, prisms.Value);
        ResourceManager.FreezeAllResources(0.2f);
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 130);
        Assert.True(m_game.RunUntil(() => prisms == 130));

        m_game.Server.Faults.Add("/StorePurchaseBundle", Fault.Refused, times: 1);
        OnlineGame.BearFailures();
        bool isAnswered = false;
        StoreManager.PurchaseStoreBundle(EmeraldBox, _ => isAnswered = true);
        Assert.Equal(80, prisms.Value);
        Assert.True(m_game.RunUntil(() => isAnswered));
        Assert.Equal(130, prisms.Value);
    }

    [Fact]
    public void Who_cannot_pay_reads_what_is_missing()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 20);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.confirm_purchase, new ConfirmPurchaseDialogParameters(EmeraldBox));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        ConfirmPurchaseDialog dialog = Scenes.FindComponent<ConfirmPurchaseDialog>()!;
        Assert.Contains("30", dialog.Missing.Value, StringComparison.Ordinal);
        var asked = new ConcurrentQueue<string>();
        m_game.Server.Called += asked.Enqueue;
        dialog.ConfirmPurchase();
        m_game.Frames(60);
        Assert.DoesNotContain("/StorePurchaseBundle", asked);
        Assert.Equal(20, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA));
    }

    [Fact]
    public void Another_name_is_paid_for_when_the_free_ones_are_used_up()
    {
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device", "Anna"), keepName: _ => { });
        m_game.Change(state => (state.Counter(Counters.NameEntries).Value, state.Resource(Resource.SoftCurrencyA).Amount) = (3, 500));
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.name_change);
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        UINameChange dialog = Scenes.FindComponent<UINameChange>()!;
        dialog.Action_SubmitNewName();
        Assert.True(dialog.IsRefused, "It is the name that the player has");
        dialog.Action_RandomiseNewName();
        m_game.Frames(1);
        dialog.Action_SubmitNewName();
        dialog.Action_SubmitNewName();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty));
        Assert.Equal(300, OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA));
        Assert.NotEqual("Anna", OnlineGame.Player.PlayerName);
        Assert.Equal(OnlineGame.Player.PlayerName, Scenes.FindComponent<HomePlayerView>()!.PlayerName.Value);
    }

    [Fact]
    public void A_box_without_a_place_of_its_own_is_handed_out_at_home()
    {
        m_game.Change(_ =>
        {
            var call = new Call(m_game.Server, m_game.Server.Accounts.Find(Backend.AccountManager.AccountId)!);
            Chests.Place(call, ChestOrigin.Shop, Chests.TypeOf(call, ChestCategory.SeasonChestLevel1));
        });
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { SceneName: "s_dialog_auto_chest_opening", CurrentState: GuiPage.State.Showing }));
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.Shop) is null && m_game.Seen.Contains("s_menu_bundle_opening")));
    }
}
