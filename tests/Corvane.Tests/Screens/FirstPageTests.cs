using Corvane.Screens.App;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a new player sees first.</summary>
public sealed class FirstPageTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public void Dispose()
    {
        Screen.SetSize(1280, 720);
        m_game.Dispose();
    }

    /// <summary>Also where the window changes its shape meanwhile.</summary>
    [Fact]
    public void The_kart_stands_whole_beside_or_below_what_the_player_reads()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.first_boot_setup);
        m_game.Frames(60);
        RectTransform panel = (RectTransform)Scenes.FindComponent<FirstBootDialog>()!.GetComponentInChildren<TextInput>()!.Transform.Parent!;
        Vector3 kart = Scenes.FindComponent<CarPartPreviewController>()!.Transform.Position;
        foreach ((int width, int height) in new[] { (1280, 720), (720, 1280), (1280, 960), (960, 1280), (1280, 720) })
        {
            Screen.SetSize(width, height);
            m_game.Frames(60);
            foreach (Vector3 part in new Vector3[] { new(-1.3f, 0.3f, 0), new(1.3f, 0.3f, 0), new(0, 2, 0) })
            {
                Vector3 seen = Camera.Main!.WorldToScreen(kart + part);
                var place = new Vector2(seen.X, seen.Y);
                Assert.True(new Rect(0, 0, width, height).Contains(place) && !panel.ScreenRect.Contains(place), $"{place} in {width} x {height}");
            }
            Assert.InRange(panel.ScreenRect.Width / width, width < height ? 0.6f : 0.45f, 0.9f);
        }
    }
}
