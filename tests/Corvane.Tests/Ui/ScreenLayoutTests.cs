/*
 * Checks how the kit scene adapts when the size, the safe area or the orientation of the screen
 * changes. The constructor sets a screen of 2000 by 1000 before it loads the scene; the tests then
 * change Screen or ScreenManager and read anchors, sizes and canvas settings. Margins glide, so
 * frames must run before they are compared, while a turn takes effect at once. Handler and
 * TurningContent stand in for a screen that takes margins over and for a page that hears of turns.
 */
using Corvane.Platform;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;

namespace Corvane.Tests;

/// <summary>What pages do when the screen is turned, or something covers its edges.</summary>
public sealed class ScreenLayoutTests : IDisposable
{
    /// <summary>88 pixels are covered at the left and 45 at the bottom of a screen that is 1000 pixels high.</summary>
    private static readonly Rect s_safeArea = Rect.Between(new Vector2(88, 45), new Vector2(2000, 1000));

    private readonly InputRig m_game = new();
    private readonly SceneObject m_kit;

    public ScreenLayoutTests()
    {
        Screen.SetSize(2000, 1000);
        m_kit = Scenes.Load("s_kit_layout", LoadMode.Additive).Roots[0];
        m_game.Frames(2);
    }

    public void Dispose()
    {
        // The size of the screen is static and outlives the test, so it is put back for those that
        // follow.
        Screen.SetSize(1280, 720);
        m_game.Dispose();
    }

    [Fact]
    public void Content_glides_out_of_the_covered_edges_and_back()
    {
        var frame = (RectTransform)m_kit.Transform.Find("frame")!;
        Assert.Equal((Vector2.Zero, Vector2.One), (frame.AnchorMin, frame.AnchorMax));
        Screen.SetSize(2000, 1000, safeArea: s_safeArea);
        m_game.Frames(9);
        // Nine frames in, the anchor is still on its way from 0 to 0.0308; after 21 in all it has
        // arrived.
        Assert.InRange(frame.AnchorMin.X, 0.01f, 0.02f);
        m_game.Frames(12);
        // The margins are a share of what is covered: 88 / 2000 = 0.044 at the left gives 0.0308,
        // which is 0.7 of it, and 45 / 1000 = 0.045 at the bottom gives 0.01575, which is 0.35 of
        // it. The right side gets the margin of the left one, 1 - 0.0308 = 0.9692, although
        // nothing covers it.
        AssertAnchors(frame, 0.0308f, 0.01575f, 0.9692f);
        Screen.SetSize(2000, 1000);
        m_game.Frames(21);
        AssertAnchors(frame, 0, 0, 1);
    }

    [Fact]
    public void What_is_made_for_the_whole_picture_fits_into_what_is_left_of_it()
    {
        Screen.SetSize(1600, 900, safeArea: Rect.Between(new Vector2(100, 60), new Vector2(1600, 900)));
        m_game.Frames(21);
        Vector2 room = ((RectTransform)m_kit.Transform.Find("frame")!).Rect.Size;
        // 1600 by 900 has the same shape as 1920 by 1080, so margins would leave the frame too
        // small unless the canvas shrank its content. The 0.1 of slack is for rounding.
        Assert.True(room.X >= 1919.9f && room.Y >= 1079.9f, $"{room}");
    }

    [Fact]
    public void A_screen_that_takes_margins_over_has_them_for_itself_until_it_is_told_otherwise()
    {
        var frame = (RectTransform)m_kit.Transform.Find("frame")!;
        var handler = new Handler();
        var taken = new ZKContentFrameControllerOverride { OverrideLandscapeSideMargin = true };
        taken.SetContentFrameControllerOverrideHandler(handler);
        m_kit.GetComponent<ZKContentFrameController>()!.SetOverride(taken);
        Screen.SetSize(2000, 1000, safeArea: s_safeArea);
        m_game.Frames(21);
        // Only the side margins are given up; the bottom one remains.
        AssertAnchors(frame, 0, 0.01575f, 1);
        // IsOverrideActive goes on answering true, so it is the raised event that brings the side
        // margins back.
        handler.Apply(force: true);
        m_game.Frames(21);
        AssertAnchors(frame, 0.0308f, 0.01575f, 0.9692f);
    }

    [Fact]
    public void Elements_and_canvases_follow_the_way_in_which_the_screen_is_held()
    {
        RectTransformModifier element = m_kit.GetComponentInChildren<OrientationAndFeatureSpecificRectTransformModifications>()!.GetComponent<RectTransformModifier>()!;
        Canvas canvas = m_kit.GetComponent<Canvas>()!;
        Screen.SetSize(2000, 1000, safeArea: s_safeArea);
        Assert.Equal(240, element.Width);
        // The second round shows that changes do not add up: the widths are 48 and 96 again,
        // however often the screen is turned.
        for (int turn = 0; turn < 2; turn++)
        {
            ScreenManager.Instance!.DeviceOrientation = ScreenOrientation.Portrait;
            Assert.Equal((48, new Vector2(1080, 1920), ScreenMatchMode.MatchWidthOrHeight), (element.Width, canvas.ReferenceSize, canvas.ScreenMatchMode));
            ScreenManager.Instance.DeviceOrientation = ScreenOrientation.LandscapeRight;
            Assert.Equal((96, new Vector2(1920, 1080), ScreenMatchMode.Expand), (element.Width, canvas.ReferenceSize, canvas.ScreenMatchMode));
        }
    }

    [Fact]
    public void A_box_follows_the_element_that_it_stands_for()
    {
        BoxCollider box = m_kit.GetComponentInChildren<GUIBlockerBoxColliderResizer>()!.GetComponent<BoxCollider>()!;
        var element = (RectTransform)box.Transform;
        element.Pivot = new Vector2(0, 0.5f);
        element.SizeDelta = new Vector2(300, 50);
        m_game.Frames(1);
        // With the pivot at the left edge, the middle of an element 300 wide lies 150 to the right
        // of it, and the box has to move there.
        Assert.Equal((new Vector3(300, 50, 1), new Vector3(150, 0, 0)), (box.Size, box.Centre));
    }

    [Fact]
    public void An_open_page_hears_once_that_the_screen_was_turned()
    {
        TurningContent content = new SceneObject("page").AddComponent<TurningContent>();
        content.OnShow(null);
        content.OnShow(null);                                               // the way back has led to it again
        ScreenManager.Instance!.DeviceOrientation = ScreenOrientation.Portrait;
        // The count stays at 1 only if the second OnShow did not subscribe again and this single
        // OnHide ends the listening before the next turn.
        content.OnHide(null, UISystemClosureReason.StandardClose);
        ScreenManager.Instance.DeviceOrientation = ScreenOrientation.LandscapeLeft;
        Assert.Equal(1, content.Turns);
    }

    private static void AssertAnchors(RectTransform frame, float left, float bottom, float right)
    {
        // The top anchor is expected at 1 for every caller, so none passes it.
        Assert.Equal(new[] { left, bottom, right, 1 }, new[] { frame.AnchorMin.X, frame.AnchorMin.Y, frame.AnchorMax.X, frame.AnchorMax.Y }, (a, b) => Math.Abs(a - b) < 0.0001f);
    }

    private sealed class TurningContent : GuiPageContent
    {
        public int Turns { get; private set; }

        public override void ReactToOrientationChange() => Turns++;
    }

    private sealed class Handler : IZKContentFrameControllerOverrideHandler
    {
        public event Action<bool>? OnApply;

        public void Apply(bool force) => OnApply?.Invoke(force);

        public bool IsOverrideActive() => true;
    }
}
