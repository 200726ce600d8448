using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a player puts together in the garage, with whatever is at hand.</summary>
public sealed class GarageChoiceTests : IDisposable
{
    private readonly string m_writableBefore = Paths.Writable;

    public GarageChoiceTests() => Paths.Writable = Directory.CreateTempSubdirectory().FullName;

    private static Characters[] Team => [.. CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout).Select(slot => slot.Character)];

    private static Glimlet[] Set => [.. GlimletManager.Instance!.GetCachedGlimletSlots(GlimletManager.PlayerLoadout).Select(slot => slot.Glimlet)];

    public void Dispose() => Paths.Writable = m_writableBefore;

    [Theory]
    [InlineData(PlayerHand.Device.Mouse)]
    [InlineData(PlayerHand.Device.Finger)]
    [InlineData(PlayerHand.Device.Keys)]
    [InlineData(PlayerHand.Device.Gamepad)]
    public void Team_kart_and_set_race_as_they_were_put_together_also_after_a_restart(PlayerHand.Device device)
    {
        Glimlet[] set;
        using (var game = new InputRig(menus: true, saves: true))
        using (var hand = new PlayerHand(game.Frames, device))
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page);
            game.Frames(60);
            Join(hand, Cards<ViewCharacterState>().First(card => card.Item == Characters.Gruntar).Button, "BUTTON_ADD_TO_TEAM", () => Cards<ViewCharacterState>()[^3].Button);
            Assert.Equal(Characters.Gruntar, Team[0]);

            hand.Use("BUTTON_KART", KeyCode.K, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST);
            game.Frames(60);
            hand.Use(Cards<ViewSlotCarPart>().First(card => card.Part == CarPart.GruntarFrontSpdGold).SelfButton);
            hand.Use("BUTTON_SAVE", KeyCode.F, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST);
            MenuSystem.Instance.CurrentPage!.Close();
            game.Frames(60);

            hand.Use(PlayerHand.Button("LABEL_POWER_UPS"));
            set = Set;
            ViewGlimletState joining = Cards<ViewGlimletState>().First(card => card.ViewedGlimletState.IsUnlocked && !set.Contains(card.Item));
            Join(hand, joining.Button, "BUTTON_PUT_IN_SET", () => Cards<ViewGlimletSwapHighlight>()[2].Button);
            set[2] = joining.Item;
            Assert.Equal(set, Set);
        }
        using var next = new InputRig(menus: true, saves: true);
        Assert.Equal(Characters.Gruntar, Team[0]);
        Assert.Equal(set, Set);
        PracticeRace.Start("dunmere_track_Easy_exported");
        next.Frames(600);
        Assert.Equal(Characters.Gruntar, RaceRunner.Racers.Player!.CharacterID);
        Assert.Equal(CarPart.GruntarFrontSpdGold, RaceRunner.Racers.Player.SpawnedCarParts[0].CarPart);
    }

    [Fact]
    public void The_way_back_ends_at_a_driver_who_was_clicked_and_then_visited_by_a_key()
    {
        using var game = new InputRig(menus: true);
        using var mouse = new PlayerHand(game.Frames, PlayerHand.Device.Mouse);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page);
        game.Frames(60);
        game.Press(KeyCode.RightArrow);
        mouse.Use(Cards<ViewCharacterState>().First(card => card.Item == Characters.Borlan).Button);
        foreach (KeyCode key in new[] { KeyCode.K, KeyCode.Escape })
        {
            game.Press(key);
            game.Frames(100);
        }
        Assert.Equal(Characters.Borlan, QXSelectableController.Instance!.CurrentlySelected!.GetComponent<ViewCharacterState>()!.Character);
    }

    /// <summary>A click only shows a card; keys and gamepad have seen it on their way, and go on at once.</summary>
    private static void Join(PlayerHand hand, QXButton card, string action, Func<QXButton> place)
    {
        hand.Use(card);
        if (hand.Points)
        {
            hand.Use(PlayerHand.Button(action));
        }
        hand.Use(place());
        if (hand.Points)
        {
            hand.Use(PlayerHand.Button("BUTTON_SWAP"));
        }
    }

    private static List<T> Cards<T>() where T : Component
    {
        var cards = new List<T>();
        Scenes.FindComponents(includeInactive: false, cards);
        cards.RemoveAll(card => card.GetComponent<QXButton>() == null);
        return cards;
    }
}
