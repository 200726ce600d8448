using System.Xml.Linq;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A page that holds others side by side, each from a scene of its own.</summary>
public sealed class HubTests : IDisposable
{
    private readonly InputRig m_game = new();

    public HubTests() => ComponentTypes.Register(typeof(HallPage).Assembly);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Pages_of_a_hub_come_into_it_and_only_the_wanted_one_is_shown()
    {
        Scenes.Source = new Halls(Scenes.Source!);
        HubPage hub = Scenes.Load("halls", LoadMode.Additive).Roots[0].GetComponentInChildren<HubPage>()!;
        hub.OnShow(null);
        m_game.Frames(1);
        Assert.True(hub.IsLoadingSubPage);
        m_game.Frames(10);
        HallPage[] halls = [.. hub.Transform.Children.SelectMany(place => place.Children).Select(page => page.SceneObject.GetComponent<HallPage>()!)];
        Assert.Equal((2, false, false), (halls.Length, hub.IsLoadingSubPage, Scenes.All.Any(scene => scene.Name.StartsWith("s_subpage_", StringComparison.Ordinal))));
        Assert.Equal([1], hub.VisibleSubPages);

        hub.SubPageCentered(1);
        Assert.Equal("shown", halls[1].Heard);                              // the middle counts when the hub has faded in
        hub.ShowComplete(null);
        Assert.Equal("shown centred", halls[1].Heard);
        hub.MoveToSubPage(SubPageIdentifier.open_container);
        hub.MoveToSubPage(SubPageIdentifier.season_trophy_redistribution);  // it has no place here
        Assert.Equal(("shown", "shown centred hidden"), (halls[0].Heard, halls[1].Heard));
        Assert.True(HubPageManager.Instance!.IsSubPageVisible(SubPageIdentifier.open_container));

        hub.OnHide(null, UISystemClosureReason.StandardClose);
        Assert.Equal(("shown hidden", null), (halls[0].Heard, HubPageManager.Instance.ActiveHubPage));
    }

    [Fact]
    public void Pages_of_a_hub_can_be_turned()
    {
        Scenes.Source = new Halls(Scenes.Source!);
        HubPage hub = Scenes.Load("rooms", LoadMode.Additive).Roots[0].GetComponentInChildren<HubPage>()!;
        HorizontalSlideAndLockContainer pager = hub.GetComponentInChildren<HorizontalSlideAndLockContainer>()!;
        hub.OnShow(null);
        m_game.Frames(10);
        hub.ShowComplete(null);
        HallPage[] halls = [.. pager.Transform.Children.SelectMany(place => place.Children).Select(page => page.SceneObject.GetComponent<HallPage>()!)];
        Assert.Equal(1920 - 50, ((RectTransform)halls[0].Transform.Children[0]).Rect.Width);
        Assert.Equal(("shown centred", "", false), (halls[0].Heard, halls[1].Heard, halls[1].IsActiveAndEnabled));

        pager.GoToScreen(1);
        m_game.Frames(5);
        Assert.Equal([0, 1], hub.VisibleSubPages.Order());
        m_game.Frames(30);
        Assert.Equal(("shown centred hidden", "shown centred"), (halls[0].Heard, halls[1].Heard));
        Assert.Equal((SubPageIdentifier.home_screen, false), (HubPageManager.Instance!.PageToLoadOnEnable, halls[0].IsActiveAndEnabled));
    }

    private sealed class Halls(ISceneSource game) : ISceneSource
    {
        private static readonly string[] s_names = ["halls", "rooms", "s_subpage_open_container", "s_subpage_home_screen"];

        public int IndexOf(string name) => Array.IndexOf(s_names, name) is >= 0 and int place ? 10000 + place : game.IndexOf(name);

        public void Fill(Scene scene)
        {
            string content = scene.Name == "rooms"
                ? """
                  <Object rect="centre 800x400"><Canvas/><HubPage id="hub" m_subPageRelocators="#left #right"/><Object rect="fill"><HorizontalSlideAndLockContainer/>
                    <Object rect="fill"><SubPageRelocator id="left" m_hubPage="#hub" m_subPageToLoad="open_container"/></Object>
                    <Object rect="fill"><SubPageRelocator id="right" m_hubPage="#hub" m_subPageToLoad="home_screen" m_pageNumber="1"/></Object>
                  </Object></Object>
                  """
                : scene.Name == "halls"
                ? """
                  <Object><HubPage id="hub" m_subPageRelocators="#left #right" m_subpagesToEnableOnLoaded="home_screen"/>
                    <Object><SubPageRelocator id="left" m_hubPage="#hub" m_subPageToLoad="open_container"/></Object>
                    <Object><SubPageRelocator id="right" m_hubPage="#hub" m_subPageToLoad="home_screen" m_pageNumber="1"/></Object>
                  </Object>
                  """
                : """<Object><SubPage m_contentScript="#self" m_subPageContentRoot="#within"/><Object rect="fill"><HallPage m_onCenter="#self.HearCentred" id="self"/><Object id="within" rect="centre 10x10"/></Object></Object>""";
            new SceneReader(scene.Name, _ => null).Read(XElement.Parse($"<Scene>{content}</Scene>", LoadOptions.SetLineInfo));
        }
    }
}

/// <summary>Tells what has happened to it.</summary>
public sealed class HallPage : SubPageContent
{
    public string Heard { get; private set; } = "";

    public override void OnShow(GuiPageParameters? parameters) => Hear("shown");

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        Hear("hidden");
    }

    public void HearCentred() => Hear("centred");

    private void Hear(string what) => Heard = $"{Heard} {what}".Trim();
}
