using Corvane.Screens.Chests;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Engine.Tests;
using Pictures;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Goes through all pages and looks for controls that a player cannot get at with the device at hand.</summary>
public sealed class PageReachTests : IDisposable
{
    private static readonly Dictionary<KeyCode, SDL_GamepadButton> s_cross = new()
    {
        [KeyCode.LeftArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT,
        [KeyCode.RightArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT,
        [KeyCode.UpArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP,
        [KeyCode.DownArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN,
    };

    private readonly InputRig m_game = new(menus: true);
    private readonly VirtualGamepad m_gamepad = new();
    private readonly List<string> m_problems = [];

    public void Dispose()
    {
        m_gamepad.Dispose();
        m_game.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_control_of_every_page_is_reached(bool byGamepad)
    {
        Examples.Equip();
        foreach (MenuPageIdentifier page in Pages<MenuPageIdentifier>())
        {
            CloseCelebrations();
            MenuSystem.Instance.MoveToPage(page, Examples.For(page.ToString()));
            LookAt((int)page, page.ToString(), byGamepad);
            MenuSystem.Instance.CloseAllPagesExcept((int)MenuPageIdentifier.home_page);
        }
        CloseCelebrations();
        foreach (DialogPageIdentifier page in Pages<DialogPageIdentifier>().Except([DialogPageIdentifier.control_remapping, DialogPageIdentifier.event_entry]))
        {
            DialogSystem.Instance.ShowPage(page, Examples.For(page.ToString()));
            LookAt((int)page, page.ToString(), byGamepad);
            DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
            m_game.Frames(60);
        }
        foreach (OverlayPageIdentifier page in (OverlayPageIdentifier[])[OverlayPageIdentifier.player_profile, OverlayPageIdentifier.error, OverlayPageIdentifier.developer_diagnostics, OverlayPageIdentifier.debug_panels, OverlayPageIdentifier.power_up_upgrade])
        {
            OverlaySystem.Instance.ShowPage(page, Examples.For(page.ToString()));
            LookAt((int)page, page.ToString(), byGamepad);
            OverlaySystem.Instance.HidePage(page);
            m_game.Frames(60);
        }
        Assert.True(m_problems.Count == 0, string.Join("\n", m_problems));
    }

    [Fact]
    public void Keys_end_with_their_row_and_go_nowhere_while_a_box_is_on_its_way()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.car_parts, Examples.For("car_parts"));
        m_game.Frames(90);
        for (int i = 0; i < 5; i++)
        {
            Press(KeyCode.RightArrow, byGamepad: false);
        }
        Assert.NotNull(QXSelectableController.Instance!.CurrentlySelected?.GetComponentInParent<ViewSlotCarPart>());

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.bundle_opening, new ContentOpeningPageParameters());
        m_game.Frames(90);
        Press(KeyCode.DownArrow, byGamepad: false);
        Assert.False(QXSelectableController.Instance.CurrentlySelected is { IsActiveAndEnabled: true }, "Enter explains what coins are");
    }

    private static IEnumerable<T> Pages<T>() where T : struct, Enum => Enum.GetValues<T>().Where(static page => GuiPageLoader.HasScene((int)(object)page));

    /// <summary>Home tells by how much the player has risen.</summary>
    private void CloseCelebrations()
    {
        for (m_game.Frames(240); !DialogSystem.Instance.Empty; m_game.Frames(240))
        {
            DialogSystem.Instance.CurrentPage!.Close();
        }
    }

    private void LookAt(int identifier, string name, bool byGamepad)
    {
        m_game.Frames(90);
        if (GuiPageRegistry.Instance.GetGuiPageIfLoaded(identifier) is not { IsHidden: false } page)
        {
            m_problems.Add($"{name} does not open");
            return;
        }
        TabView? tabs = page.GetComponentInChildren<TabView>();
        for (int tab = 0; tab < (tabs?.Count ?? 1); tab++)
        {
            tabs?.Select(tab);
            m_game.Frames(60);
            string place = tabs is null ? name : $"{name}, part {tab}";
            Walk(page, place, byGamepad);
            Point(page, place);
        }
    }

    private void Walk(GuiPage page, string name, bool byGamepad)
    {
        HashSet<Selectable> reached = KeyWalk.Follow(key => Press(key, byGamepad));
        GuiPage counters = GuiPageRegistry.Instance.GetGuiPageIfLoaded((int)OverlayPageIdentifier.navigation)!;
        m_problems.AddRange(reached.Where(control => !control.Transform.IsChildOf(page.Transform) && !control.Transform.IsChildOf(counters.Transform)).Select(control => $"{name}: the selection leaves for {KeyWalk.PathOf(control)}"));
        m_problems.AddRange(Controls(page).Where(control => QXSelectableController.IsValidSelectableForNavigation(control) && !reached.Contains(control))
            .Select(control => $"{name}: no way leads to {KeyWalk.PathOf(control)}"));
    }

    /// <summary>Mouse and fingers meet whatever lies on top.</summary>
    private void Point(GuiPage page, string name)
    {
        foreach (Selectable control in Controls(page).Where(control => control.IsInteractable))
        {
            if (control.GetComponentInParent<ScrollRect>() is { } list)
            {
                list.Reveal((RectTransform)control.Transform);
                m_game.Frames(60);
            }
            if (EventSystem.Raycast(((RectTransform)control.Transform).ScreenRect.Centre) is not { } hit || !hit.Transform.IsChildOf(control.Transform))
            {
                m_problems.Add($"{name}: something covers {KeyWalk.PathOf(control)}");
            }
        }
    }

    /// <summary>Of a list that goes round, what is tried on stands for all: each of the others can take its place.</summary>
    private static Selectable[] Controls(GuiPage page) =>
        [.. Selectable.All.Where(control => control.Transform.IsChildOf(page.Transform) && control.GetComponentInParent<ViewSlot>() is not { Assigned.Value: false })];

    private void Press(KeyCode key, bool byGamepad)
    {
        foreach (bool down in new[] { true, false })
        {
            if (byGamepad)
            {
                m_gamepad.Press(s_cross[key], down);
            }
            else
            {
                DeviceInput.Key(key, down);
            }
            m_game.Frames(2);
        }
    }
}
