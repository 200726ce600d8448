/*
 * Starts covers directly through FullScreenTransitionManager, or through MenuSystem by moving to a
 * page with a look, and checks what they let happen meanwhile. Callbacks count how often the
 * picture was covered and set free. The page tests press Escape during or after a cover and read
 * the current page and dialog. Frames have to run between the steps, as covers advance with them.
 */
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Covers of the whole picture, and what changes behind them.</summary>
public sealed class ScreenCoverTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public static TheoryData<TransitionVisualVariant> Looks => [.. Enum.GetValues<TransitionVisualVariant>()];

    private static FullScreenTransitionManager Covers => FullScreenTransitionManager.Instance!;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [MemberData(nameof(Looks))]
    public void A_cover_opens_by_itself_or_stays_until_somebody_goes_on(TransitionVisualVariant look)
    {
        int covered = 0, free = 0;
        foreach (FullScreenTransitionType type in Enum.GetValues<FullScreenTransitionType>())
        {
            Assert.True(Covers.StartTransition(type, midpointCallback: () => covered++, completionCallback: () => free++, visualVariant: look));
            // A second start of the same type is refused while the first one runs. Its callback
            // must stay silent too, or the count of covered would exceed 2 below.
            Assert.False(Covers.StartTransition(type, midpointCallback: () => covered++, visualVariant: look));
            m_game.Frames(60);
        }
        // Both types reached their midpoint, but only one completed: Held stays covered until
        // ContinueTransition, which then runs the completion callback given at the start.
        Assert.Equal((2, 1, true), (covered, free, Covers.IsCovered));
        Assert.True(Covers.ContinueTransition(FullScreenTransitionType.Held, visualVariant: look));
        m_game.Frames(60);
        Assert.Equal((2, 2, false), (covered, free, Covers.IsTransitionActive(FullScreenTransitionType.Held)));
    }

    [Fact]
    public void Nobody_leaves_a_page_while_a_cover_comes_over_it()
    {
        MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutDiagonal, MenuPageIdentifier.settings);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        // Escape came while the cover was closing. It neither led back from the settings nor
        // opened a dialog; the same key works once the cover is gone.
        Assert.Equal(("settings", true), (MenuSystem.Instance.CurrentPage?.Identifier, DialogSystem.Instance.Empty));
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal("home_page", MenuSystem.Instance.CurrentPage?.Identifier);
    }

    [Fact]
    public void A_page_can_be_used_again_when_its_cover_is_called_off()
    {
        MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutDiagonal, MenuPageIdentifier.settings);
        m_game.Frames(2);
        // Two frames in, the page has not changed yet, so Escape meets the home page and opens its
        // dialog.
        Covers.ResetTransitions();
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal(("home_page", false), (MenuSystem.Instance.CurrentPage?.Identifier, DialogSystem.Instance.Empty));
    }

    /// <summary>The way back is that of the visit: a race, which closes all pages, ends the one with a cover.</summary>
    [Fact]
    public void A_page_goes_back_in_the_way_in_which_it_came_this_time()
    {
        MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutDiagonal, MenuPageIdentifier.settings);
        m_game.Frames(90);
        MenuSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
        m_game.Frames(60);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.home_page);
        m_game.Frames(60);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        m_game.Press(KeyCode.Escape);
        // Looked at right after the press, since 60 frames later a cover would be over and its
        // absence would prove nothing.
        Assert.False(Covers.IsTransitionActive(FullScreenTransitionType.Continuous));
    }
}
