using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The garage as the player uses it, by keys.</summary>
public sealed class GarageTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    private static CharactersManager Drivers => CharactersManager.Instance!;

    private static Characters[] Team => [.. Drivers.GetCachedCharacterSlots(CharactersManager.PlayerLoadout).Select(slot => slot.Character)];

    private static Glimlet[] Set => [.. GlimletManager.Instance!.GetCachedGlimletSlots(GlimletManager.PlayerLoadout).Select(slot => slot.Glimlet)];

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_driver_joins_the_team_in_the_chosen_place_and_races()
    {
        Characters[] before = Team;
        Open(MenuPageIdentifier.garage_page);
        Characters joins = ChooseOther<ViewCharacterState, Characters>(before);
        Press(KeyCode.Return);

        // a changed mind leaves everything as it was, and nothing leads away meanwhile
        Press(KeyCode.I, KeyCode.E, KeyCode.Escape);
        Assert.Equal("s_menu_garage_page", MenuSystem.Instance.CurrentPage?.SceneName);
        Assert.Equal(before, Team);

        // the way back that comes too soon after another press is lost, and leads nowhere else
        Press(KeyCode.Return, frames: 2);
        Press(KeyCode.Escape, KeyCode.RightArrow, KeyCode.Return);
        Assert.Equal([before[0], joins, before[2]], Team);

        // a team-mate changes places with the one who races
        Press(KeyCode.Return, KeyCode.Return);
        Assert.Equal([joins, before[0], before[2]], Team);
        PracticeRace.Start("dunmere_track_Easy_exported");
        m_game.Frames(600);
        Assert.Equal(joins, RaceRunner.Racers.Player!.CharacterID);
    }

    [Theory]
    [InlineData(Characters.Pimblet, "Fair Winds 3/3", "icon_perk_drift")]
    [InlineData(Characters.Noctel, "Fair Winds 2/3", "icon_team")]
    public void A_team_carries_the_sign_of_its_perk_as_soon_as_it_has_it(Characters third, string text, string sign)
    {
        (string told, Sprite? shown) = ViewCharacterLoadout.DescribeSynergy([Characters.Zephro, Characters.Flimmo, third]);
        Assert.Equal((text, sign), (told, shown?.Name));
    }

    [Fact]
    public void A_driver_in_other_clothes_takes_its_own_place()
    {
        Drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, Team[1], Characters.Lirra);
        Characters[] before = Team;
        Open(MenuPageIdentifier.garage_page);
        Press(KeyCode.DownArrow, KeyCode.DownArrow, KeyCode.DownArrow);
        while (QXSelectableController.Instance!.CurrentlySelected!.GetComponent<ViewCharacterState>()!.Item != Characters.PopstarLirra)
        {
            Press(KeyCode.RightArrow);
        }
        Press(KeyCode.Return, KeyCode.Return);
        Assert.Equal([before[0], Characters.PopstarLirra, before[2]], Team);

        // elsewhere in the team, whoever was there comes here
        Drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, before[0], Characters.Lirra);
        Assert.Equal([Characters.Lirra, before[0], before[2]], Team);
    }

    [Fact]
    public void A_power_up_takes_a_place_in_the_set()
    {
        Open(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        Glimlet[] before = Set;
        Glimlet joined = ChooseOther<ViewGlimletState, Glimlet>(before);
        Press(KeyCode.Return, KeyCode.RightArrow, KeyCode.Return);
        Assert.Equal([before[0], joined, .. before[2..]], Set);

        // what is in the set already has nowhere to go, and tells about itself
        Press(KeyCode.Return, KeyCode.Return);
        Assert.Equal([before[0], joined, .. before[2..]], Set);
        Assert.Equal("s_menu_glimlet_info_page", MenuSystem.Instance.CurrentPage?.SceneName);
    }

    [Theory]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.K)]
    public void The_way_back_ends_at_the_driver_who_was_visited_and_at_the_same_team(KeyCode visit)
    {
        Open(MenuPageIdentifier.garage_page);
        Press(KeyCode.RightArrow, KeyCode.Return, KeyCode.Escape, KeyCode.E, KeyCode.RightArrow, visit);
        m_game.Frames(60);
        Assert.NotEqual("s_menu_garage_page", MenuSystem.Instance.CurrentPage!.SceneName);
        Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal(Characters.Gruntar, QXSelectableController.Instance!.CurrentlySelected!.GetComponent<ViewCharacterState>()!.Character);
        Assert.Equal((Characters.Gruntar, "Rivals"), (Scenes.FindComponent<GarageStage>()!.Karts.CharacterID, Scenes.FindComponent<CharacterSelectSubPage>()!.LoadoutName.Value));
    }

    /// <summary>Zephro has two friends in the player's team, and none among the rivals or in a race alone.</summary>
    [Theory]
    [InlineData(CharacterLoadout.Loadout1, false, "+2+2+1")]
    [InlineData(CharacterLoadout.Loadout1, true, "")]
    [InlineData(CharacterLoadout.Loadout2, false, "")]
    public void The_garage_shows_what_friends_in_the_team_bring_and_the_details_a_driver_as_it_comes(CharacterLoadout team, bool isSolo, string gains)
    {
        Open(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Garage, TargetCharacterLoadout = team, IsSoloMode = isSolo });
        QXSelectableController.Instance!.SelectThis(All<ViewCharacterState>().First(card => card.Character == Characters.Zephro).Button);
        m_game.Frames(20);
        Assert.Equal(gains, Shown());
        Press(KeyCode.I);
        m_game.Frames(60);
        Assert.Equal(("s_menu_team_info", ""), (MenuSystem.Instance.CurrentPage!.SceneName, Shown()));

        int[] asItComes = Figures();
        CharactersManager.GetCharacterState(Characters.Zephro).LentCarParts = new Dictionary<CarPartType, CarPart> { [CarPartType.Rear] = CarPart.ZephroRearSpd };
        DriverInfoPage page = Scenes.FindComponent<DriverInfoPage>()!;
        page.Action_MoveToNextVariant();
        page.Action_MoveToPreviousVariant();
        Assert.Equal(asItComes, Figures());

        static int[] Figures() => [.. All<TuneUpCardView>().Select(card => card.BoostedCombinedValue.Value)];

        static string Shown() => string.Concat(All<Text>().Where(text => text.GetComponentInParent<TuneUpCardView>() != null).Select(text => text.Content).Where(text => text.StartsWith('+')));
    }

    [Fact]
    public void Arrows_lead_from_the_way_back_along_the_top_of_the_page()
    {
        Open(MenuPageIdentifier.garage_page);
        Press(KeyCode.UpArrow, KeyCode.RightArrow, KeyCode.Return);
        Assert.NotNull(Scenes.FindComponent<GlimletsSubPage>());
    }

    [Fact]
    public void A_place_that_takes_only_common_power_ups_says_so_and_cannot_be_chosen_for_others()
    {
        Open(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        Assert.Equal(
            [Rarities.Mythical, Rarities.SuperRare, Rarities.Rare, Rarities.Rare, Rarities.Common], All<ViewGlimletSlot>().Where(place => place.GetComponentInChildren<ViewGlimletSlotPodium>() != null).Select(place => place.Rarity.Value));

        Glimlet[] set = Set;
        All<ViewGlimletState>().First(card => card.Item == Glimlet.ProjectileBomb).Action_StartingSwitching();
        m_game.Frames(60);
        Assert.Equal([true, true, true, true, false], All<ViewGlimletSwapHighlight>().Select(place => place.IsOpen.Value));
        Press(KeyCode.Return);
        Assert.Equal([Glimlet.ProjectileBomb, .. set[1..]], Set);
    }

    [Fact]
    public void Every_power_up_tells_what_its_next_level_brings() =>
        Assert.All(GlimletDefinition.GetAll(powerUp => powerUp.IsGacha), powerUp => Assert.Contains(GlimletFigure.Of(powerUp, level: 1), figure => figure.Gain != 0));

    [Fact]
    public void A_kart_keeps_what_was_saved_and_nothing_else()
    {
        Open(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        Press(KeyCode.DownArrow);
        Assert.Equal(CarPart.ZephroFrontNeu, Front());

        // leaving asks, and no leaves it as it was
        Press(KeyCode.Escape);
        Assert.False(DialogSystem.Instance.Empty);
        Press(KeyCode.Escape);
        Assert.Equal(("s_menu_home_page", CarPart.ZephroFrontNeu), (MenuSystem.Instance.CurrentPage!.SceneName, Front()));

        Open(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        Press(KeyCode.DownArrow);
        Scenes.FindComponent<CarPartsSelectPage>()!.Action_Save();
        Press(KeyCode.Escape);
        Assert.Equal(("s_menu_home_page", CarPart.ZephroFrontSpd), (MenuSystem.Instance.CurrentPage!.SceneName, Front()));

        static CarPart Front() => CharactersManager.GetCharacterState(Characters.Zephro).GetSelectedCarPart(CarPartType.Front);
    }

    /// <param name="notches">How many come within a frame.</param>
    /// <param name="frames">How long the player waits after them; the list moves on for some more.</param>
    [Theory]
    [InlineData(1, 30)]
    [InlineData(3, 30)]
    [InlineData(1, 3)]
    public void Keys_go_on_at_the_kart_part_that_the_wheel_has_brought(int notches, int frames)
    {
        Open(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        DeviceInput.MoveMouse(Worn().RectTransform.ScreenRect.Centre);
        for (int i = 0; i < 2; i++)
        {
            DeviceInput.TurnWheel(-notches);
            m_game.Frames(frames);
        }
        Press(KeyCode.DownArrow);
        Assert.Equal(CarPartsManager.GetVisibleCarParts(Characters.Zephro, CarPartType.Front)[(2 * notches) + 1].CarPart, Worn().Part);

        static ViewSlotCarPart Worn() => All<ViewSlotCarPart>().Single(part => part.Assigned && part.Type == CarPartType.Front);
    }

    [Fact]
    public void Pages_that_were_left_leave_nothing_behind()
    {
        int[] objects = new int[3];
        for (int round = 0; round < objects.Length; round++)
        {
            foreach ((MenuPageIdentifier page, GuiPageParameters? parameters) in Pages())
            {
                Open(page, parameters);
                Press(KeyCode.Escape);
            }
            var all = new List<Transform>();
            Scenes.FindComponents(includeInactive: true, all);
            objects[round] = all.Count;
        }
        Assert.Equal(objects[1], objects[2]);

        static IEnumerable<(MenuPageIdentifier, GuiPageParameters?)> Pages() =>
        [
            (MenuPageIdentifier.garage_page, null), (MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Kestra)),
            (MenuPageIdentifier.team_info, new DriverInfoPageParameters(Characters.Kestra)), (MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(Glimlet.ProjectileBomb)),
        ];
    }

    private static List<T> All<T>() where T : Component
    {
        var found = new List<T>();
        Scenes.FindComponents(includeInactive: false, found);
        return found;
    }

    private void Open(MenuPageIdentifier page, GuiPageParameters? parameters = null)
    {
        MenuSystem.Instance.MoveToPage(page, parameters);
        m_game.Frames(60);
    }

    /// <summary>Leads the selection to a card of the second row that is not among those in use.</summary>
    private T ChooseOther<TCard, T>(T[] used) where TCard : ViewBase, IRosterCard<TCard, T>
    {
        Press(KeyCode.DownArrow);
        T chosen;
        while (used.Contains(chosen = QXSelectableController.Instance!.CurrentlySelected!.GetComponent<TCard>()!.Item))
        {
            Press(KeyCode.RightArrow);
        }
        return chosen;
    }

    private void Press(params KeyCode[] keys) => Array.ForEach(keys, key => Press(key, frames: 40));

    private void Press(KeyCode key, int frames)
    {
        DeviceInput.Key(key, true);
        m_game.Frames(2);
        DeviceInput.Key(key, false);
        m_game.Frames(frames);
    }
}
