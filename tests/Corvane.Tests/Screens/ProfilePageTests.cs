using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Data.Profile;
using Corvane.Meta.Profile;
using Corvane.Screens.App;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Server.Accounts;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The player's profile over the real menus, with a server that keeps the banner.</summary>
public sealed class ProfilePageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Everything_can_be_tried_on_and_what_the_player_has_is_kept()
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        CabinetSubPage cabinet = Scenes.FindComponent<CabinetSubPage>()!;
        ViewProgressionReward goal = cabinet.GetComponent<ViewProgressionReward>()!;
        Assert.Equal((true, "Races finished: 5", "0/5"), (cabinet.HasNext.Value, goal.UnlockDescription.Value, goal.Progress.Value));
        cabinet.GetComponentInParent<GuiPage>()!.GetComponentInChildren<TabView>()!.Select(2);
        m_game.Frames(2);
        CustomiseBannerSubPage dressing = Scenes.FindComponent<CustomiseBannerSubPage>()!;
        dressing.Action_CustomisePattern();
        List<BannerOptionList> lists = Lists(dressing);
        (BannerOptionList items, BannerOptionList styles) = (lists[0], lists[1]);

        Press(items, PlaceOf(ProfileItem.StarsPattern));
        Assert.Equal("Stars: bought in the store", dressing.ContextString.Value);

        // a pattern of two tones has the frame's colour, too
        ViewBannerPattern ground = dressing.GetComponentInChildren<ViewPlayerProfile>()!.GetComponentInChildren<ViewBannerPattern>()!;
        Assert.False(ground.HasTones);
        Press(items, PlaceOf(ProfileItem.DoppleSidesPattern));
        Assert.Equal((true, ProfileColourDefinition.ColourOf(OnlineGame.Player.ProfileLoadout.FrameColour)), (ground.HasTones.Value, ground.Tone.Value));

        // a new player has four of the patterns, and none that is for sale: one of those comes off as they are hidden
        m_game.Press(KeyCode.I);
        Assert.Equal((4, "Vanes", "Show locked"), (items.Transform.Children.Count(static option => option.SceneObject.ActiveSelf), dressing.ContextString.Value, dressing.CurrentMenuAction.Value));
        m_game.Press(KeyCode.I);
        Text name = dressing.GetComponentInChildren<ViewPlayerProfile>()!.GetComponentInChildren<Text>()!;
        Colour? colour = name.LowerColour;
        Press(styles, 3);
        Assert.Equal((true, "Vanes"), (dressing.Customising.Value, dressing.ContextString.Value));
        Assert.NotEqual(colour, name.LowerColour);          // the letters go with the pattern
        Press(styles, 3);
        Assert.Equal((false, true), (dressing.Customising.Value, dressing.CanSave.Value));
        dressing.Action_CopySelectionToLoadout();
        dressing.Action_CopySelectionToLoadout();
        Assert.False(dressing.CanSave.Value);
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ProfileLoadout.PatternColour == ProfileColourDefinition.GetAll()[3].ProfileItem));

        // what was chosen and not saved is asked for on the way out
        dressing.Action_CustomisePattern();
        Press(styles, 5);
        Press(styles, 5);
        m_game.Frames(30);
        Leave().OnBack();
        m_game.Frames(60);
        Assert.True(dressing.CanSave);                      // who goes back from the question stays, with all that was chosen
        Leave().Decline();
        Assert.True(m_game.RunUntil(() => !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.player_profile)));
        Assert.Equal(ProfileColourDefinition.GetAll()[3].ProfileItem, OnlineGame.Player.ProfileLoadout.PatternColour);

        DialogGeneralInformation Leave()
        {
            m_game.Press(KeyCode.Escape);
            Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { IsShowing: true }));
            return Scenes.FindComponent<DialogGeneralInformation>()!;
        }
    }

    [Fact]
    public void A_locked_tier_tells_its_own_way_and_keeps_the_banner_from_being_saved_until_it_comes_off()
    {
        m_game.Change(state =>
        {
            state.Counter(Counters.RacesRun).Value = 5;
            GoalRules.CatchUp(new Call(m_game.Server, m_game.Server.Accounts.All.Single()));
        });
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        Scenes.FindComponent<CabinetSubPage>()!.GetComponentInParent<GuiPage>()!.GetComponentInChildren<TabView>()!.Select(2);
        m_game.Frames(2);
        CustomiseBannerSubPage dressing = Scenes.FindComponent<CustomiseBannerSubPage>()!;
        TryFourthStep();

        // back takes it off again, and leads to where the player came from
        m_game.Press(KeyCode.Escape);
        m_game.Frames(10);
        Assert.Equal((false, false, 3), (dressing.Customising.Value, dressing.LoadoutChanged.Value, QXSelectableController.Instance!.CurrentlySelected!.Transform.SiblingIndex));

        TryFourthStep();
        dressing.Action_ExitCustomisation();
        Take(dressing.Action_CustomiseTitle);
        Assert.Equal((true, false), (dressing.LoadoutLocked.Value, dressing.CanSave.Value));
        Take(() => dressing.Action_CustomiseBadge(0));
        Assert.Equal((false, true), (dressing.LoadoutLocked.Value, dressing.CanSave.Value));
        dressing.Action_CopySelectionToLoadout();
        Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        Assert.Equal(((ProfileItem)0, (ProfileItem)0), (m_game.Server.Accounts.All.Single().State.ProfileLoadout!.Title, OnlineGame.Player.ProfileLoadout.Title));

        // a further press on a badge leads keys to its tiers, past the badges below it
        void TryFourthStep()
        {
            dressing.Action_CustomiseBadge(0);
            Press(Lists(dressing)[0], 1);
            Press(Lists(dressing)[0], 1);
            m_game.Frames(10);
            m_game.Press(KeyCode.RightArrow, times: 3);
            Assert.Equal(("Races · Step 4 · Races finished: 100", 1, 3), (dressing.ContextString.Value, Tried(Lists(dressing)[0]), Tried(Lists(dressing)[1])));
        }

        // takes nothing for a part of the banner
        void Take(Action customise)
        {
            customise();
            Press(Lists(dressing)[0], 0);
            Press(Lists(dressing)[0], 0);
            Assert.False(dressing.Customising);
        }

        static int Tried(BannerOptionList list)
        {
            List<ViewPlayerProfileOptionSlot> options = [];
            list.GetComponentsInChildren(includeInactive: false, options);
            return options.FindIndex(option => option.Chosen);
        }
    }

    /// <summary>Who goes back from the question stays.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_leaves_for_a_race_is_asked_about_the_banner_too(bool keeps)
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        PlayerProfileOverlay profile = Scenes.FindComponent<PlayerProfileOverlay>()!;
        profile.GetComponentInParent<GuiPage>()!.GetComponentInChildren<TabView>()!.Select(2);
        m_game.Frames(2);
        CustomiseBannerSubPage dressing = Scenes.FindComponent<CustomiseBannerSubPage>()!;
        dressing.Action_CustomisePattern();
        Press(Lists(dressing)[1], 3);
        profile.Action_Race();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { IsShowing: true }));
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
        m_game.Frames(60);
        if (!keeps)
        {
            m_game.Press(KeyCode.Escape);
            m_game.Frames(120);
            Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
            return;
        }
        Scenes.FindComponent<DialogGeneralInformation>()!.Confirm();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking)));
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ProfileLoadout.PatternColour == ProfileColourDefinition.GetAll()[3].ProfileItem));
    }

    [Fact]
    public void Another_tab_asks_about_the_banner_and_takes_back_what_is_not_kept()
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        TabView tabs = Scenes.FindComponent<CabinetSubPage>()!.GetComponentInParent<GuiPage>()!.GetComponentInChildren<TabView>()!;
        tabs.Select(2);
        m_game.Frames(2);
        CustomiseBannerSubPage dressing = Scenes.FindComponent<CustomiseBannerSubPage>()!;
        dressing.Action_CustomisePattern();
        Press(Lists(dressing)[1], 3);
        m_game.Frames(30);
        m_game.Press(KeyCode.E);
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { IsShowing: true }));
        Assert.Equal(2, tabs.Selected);
        m_game.Frames(60);
        Scenes.FindComponent<DialogGeneralInformation>()!.Decline();
        Assert.True(m_game.RunUntil(() => tabs.Selected == 3));
        m_game.Frames(60);
        m_game.Press(KeyCode.Q);
        m_game.Frames(10);
        Assert.Equal((2, false), (tabs.Selected, dressing.CanSave.Value));
    }

    [Fact]
    public void What_was_won_for_the_banner_is_new_until_its_list_was_seen()
    {
        ProfileItem badge = ProfileBadgeDefinition.GetAll()[2].ProfileItem;
        m_game.Change(state => state.ClientNotifications =
        [
            .. new[] { ProfileItem.LinesPattern, badge }.Select(item => new PlayerClientNotification { ClientNotificationCategory = ClientNotificationCategory.NewProfileItems, Payload = (int)item }),
        ]);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        TabView tabs = Scenes.FindComponent<CabinetSubPage>()!.GetComponentInParent<GuiPage>()!.GetComponentInChildren<TabView>()!;
        List<ViewProfileBadgeDefinition> badges = [];
        Scenes.FindComponent<CabinetSubPage>()!.GetComponentsInChildren(includeInactive: false, badges);
        Assert.Equal([badge], badges.Where(view => view.IsNew).Select(view => ((ViewProfileBadgeDefinitionParameters)view.ViewParameters!).Badge));
        m_game.Frames(2);
        tabs.Select(2);
        m_game.Frames(2);
        CustomiseBannerSubPage dressing = Scenes.FindComponent<CustomiseBannerSubPage>()!;
        Assert.Equal([0, 3, 4, 5], New(dressing));
        dressing.Action_CustomisePattern();
        Assert.Equal([PlaceOf(ProfileItem.LinesPattern)], New(Lists(dressing)[0]));
        tabs.Select(3);
        Assert.True(PlayerProfileManager.IsProfileItemSeen(ProfileItem.LinesPattern));
        Scenes.FindComponent<PlayerProfileOverlay>()!.Action_Close();
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ClientNotifications.Count == 0));

        static IEnumerable<int> New(Component part)
        {
            List<ViewPlayerProfileOptionSlot> options = [];
            part.GetComponentsInChildren(includeInactive: false, options);
            return options.Index().Where(option => option.Item.IsNew).Select(option => option.Index);
        }
    }

    [Fact]
    public void A_new_level_waits_until_the_player_is_back_home()
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<CabinetSubPage>() is { IsActiveAndEnabled: true }));
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Level).Amount++);
        m_game.Frames(240);
        Assert.True(DialogSystem.Instance.Empty);
        Scenes.FindComponent<PlayerProfileOverlay>()!.Action_Close();
        Assert.True(m_game.RunUntil(() => !DialogSystem.Instance.Empty));
    }

    /// <summary>Boards and rooms know players by their accounts only.</summary>
    [Fact]
    public void The_profile_of_an_account_is_shown_if_there_is_one()
    {
        PlayerUtilities.ViewProfile("1234567890");
        m_game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);
        PlayerUtilities.ViewProfile($"{AccountManager.AccountId}");
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<PlayerProfileDialog>() is { IsActiveAndEnabled: true }));
    }

    private static int PlaceOf(ProfileItem pattern) => ProfilePatternDefinition.GetAll().OrderBy(one => one.SortOrder).Select(one => one.ProfileItem).ToList().IndexOf(pattern);

    private static List<BannerOptionList> Lists(CustomiseBannerSubPage page)
    {
        List<BannerOptionList> lists = [];
        page.GetComponentsInChildren(includeInactive: false, lists);
        return lists;
    }

    private void Press(BannerOptionList list, int place)
    {
        m_game.Frames(30);
        Assert.True(list.Transform.Children.ElementAt(place).SceneObject.GetComponent<QXButton>()!.Press());
    }
}
