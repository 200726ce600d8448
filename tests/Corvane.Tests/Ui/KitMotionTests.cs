using System.Globalization;
using System.Xml.Linq;
using Corvane.Ui.Binding;
using Corvane.Ui.Kit;
using static Corvane.Ui.Kit.QXSlideAnimator;

namespace Corvane.Tests;

/// <summary>What moves in the interface, as the kit's own scene shows it.</summary>
public sealed class KitMotionTests : IDisposable
{
    private readonly CultureInfo m_culture = CultureInfo.CurrentCulture;
    private readonly InputRig m_game = new();
    private readonly SceneObject m_kit = Scenes.Load("s_kit_motion", LoadMode.Additive).Roots[0];

    public void Dispose()
    {
        m_game.Dispose();
        CultureInfo.CurrentCulture = m_culture;
    }

    [Fact]
    public void What_pops_out_is_gone_and_comes_back_at_its_full_size()
    {
        QXPop pop = Find<QXPop>("pop");
        m_game.Frames(30);
        Assert.Equal((1, true), (pop.Transform.LocalScale.X, pop.SceneObject.ActiveSelf));
        pop.UnPop();
        m_game.Frames(5);
        Assert.InRange(pop.Transform.LocalScale.X, 0.1f, 1.2f);
        m_game.Frames(30);
        Assert.False(pop.SceneObject.ActiveSelf);
        pop.Pop();
        m_game.Frames(30);
        Assert.Equal((1, true), (pop.Transform.LocalScale.X, pop.SceneObject.ActiveSelf));
    }

    [Fact]
    public void A_panel_can_be_turned_round_on_its_way()
    {
        QXSlideAnimator panel = Find<QXSlideAnimator>("plain");
        m_game.Frames(60);
        Assert.Equal((SlideState.SlidOn, 0f), (panel.CurrentState, Left(panel)));
        panel.SlideOff();
        m_game.Frames(8);
        float half = Left(panel);
        Assert.InRange(half, -0.99f, -0.01f);
        panel.SlideOn();
        m_game.Frames(1);
        Assert.InRange(Left(panel), half, -0.001f);                         // from where it was, without a jump
        m_game.Frames(60);
        Assert.Equal((SlideState.SlidOn, 0f), (panel.CurrentState, Left(panel)));
    }

    [Fact]
    public void What_fades_in_and_out_turns_round_half_way_and_tells_when_it_is_there()
    {
        new SceneReader("test", _ => null).Read(XElement.Parse("""
            <Scene><Object><CanvasGroup id="group"/><QXAlphaInOut m_targetCanvasGroup="#group"><m_alphaCurve m_curve="0,0 1,1"/></QXAlphaInOut></Object></Scene>
            """));
        SceneObject shown = Scenes.Active.Roots[^1];
        (CanvasGroup group, QXAlphaInOut fade) = (shown.GetComponent<CanvasGroup>()!, shown.GetComponent<QXAlphaInOut>()!);
        int arrivals = 0;
        fade.OnAnimateInComplete.AddListener(() => arrivals++);
        m_game.Frames(30);
        Assert.InRange(group.Alpha, 0.4f, 0.6f);
        fade.AnimateOut();
        m_game.Frames(10);
        Assert.InRange(group.Alpha, 0.2f, 0.4f);
        fade.AnimateIn();
        m_game.Frames(60);
        fade.AnimateIn();
        Assert.Equal((1f, 1), (group.Alpha, arrivals));

        fade.AnimateOut();
        m_game.Frames(10);
        fade.AnimateIn();
        fade.ForceFinishAnimation();
        m_game.Frames(10);
        Assert.Equal((1f, 2), (group.Alpha, arrivals));
    }

    [Fact]
    public void A_panel_that_waits_to_come_can_still_be_sent_away()
    {
        QXSlideAnimator panel = Find<QXSlideAnimator>("below");
        m_game.Frames(5);
        panel.SlideOff();
        m_game.Frames(90);
        Assert.Equal((SlideState.SlidOff, -1f), (panel.CurrentState, ((RectTransform)panel.Transform).AnchorMin.Y));
    }

    [Fact]
    public void A_panel_can_swing_into_its_place_and_go_by_itself()
    {
        var panel = (RectTransform)Find<QXAnchorTranslateInOut>("by itself").Transform;
        m_game.Frames(18);
        Assert.InRange(panel.AnchorMin.X, -0.08f, -0.01f);                  // beyond its place
        m_game.Frames(30);
        Assert.Equal((default, Vector2.One), (panel.AnchorMin, panel.AnchorMax));
        m_game.Frames(150);
        Assert.Equal((Vector2.UnitX, new Vector2(2, 1)), (panel.AnchorMin, panel.AnchorMax));
    }

    [Fact]
    public void What_is_shaken_stands_where_it_stood_also_when_it_is_shaken_twice()
    {
        RectTransform place = new SceneObject("shaken", m_kit.Transform).AddComponent<RectTransform>();
        place.AnchoredPosition = new Vector2(30, 40);
        QXShake shake = place.SceneObject.AddComponent<QXShake>();
        int finished = 0;
        shake.OnShakePerformed.AddListener(() => finished++);
        shake.BeginShake();
        m_game.Frames(5);
        Assert.NotEqual(new Vector2(30, 40), place.AnchoredPosition);
        shake.BeginShake();
        m_game.Frames(60);
        Assert.Equal((new Vector2(30, 40), 1), (place.AnchoredPosition, finished));
    }

    [Theory]
    [InlineData("plain", -1, 0)]
    [InlineData("below", 0, -1)]
    [InlineData("above", 0, 1)]
    [InlineData("aside", 1, 0)]
    public void Panels_come_from_their_own_side_and_fill_their_place(string name, float fromX, float fromY)
    {
        QXSlideAnimator panel = Find<QXSlideAnimator>(name);
        var place = (RectTransform)panel.Transform;
        m_game.Frames(90);
        Assert.Equal((default, Vector2.One), (place.AnchorMin, place.AnchorMax));
        panel.SlideOff();
        m_game.Frames(60);
        Assert.Equal((new Vector2(fromX, fromY), new Vector2(fromX + 1, fromY + 1)), (place.AnchorMin, place.AnchorMax));
    }

    [Fact]
    public void Rewards_fly_to_the_counter_that_is_shown()
    {
        MovingParticleManager manager = MovingParticleManager.Instance!;
        Transform coin = m_kit.GetComponentInChildren<MovingParticleEffectDestination>()!.Transform;
        manager.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, new Vector3(100, 100, 0), desiredParticles: 3);
        manager.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, new Vector3(300, 100, 0), desiredParticles: 3);
        float nearest = float.MaxValue;
        for (int i = 0; i < 120; i++)
        {
            m_game.Frames(1);
            foreach (Image flying in Flying())
            {
                nearest = Math.Min(nearest, Vector3.Distance(flying.Transform.Position, coin.Position));
            }
        }
        Assert.InRange(nearest, 0, 30);
        Assert.Empty(Flying());

        List<Image> Flying()
        {
            List<Image> images = [];
            manager.SceneObject.GetComponentsInChildren(false, images);
            return images;
        }
    }

    [Fact]
    public void A_number_runs_to_its_goal_and_can_be_hurried()
    {
        IntCounter counter = m_kit.GetComponentInChildren<IntCounter>()!;
        int finished = 0, passed = 0;
        counter.OnFinished.AddListener(() => finished++);
        counter.OnMidValueReached.AddListener(() => passed++);
        counter.Number = 1000;
        Assert.Equal("1,000", counter.Text.Value);
        counter.MidValue = 1500;
        counter.Number = 2000;
        m_game.Frames(10);
        Assert.InRange(counter.Output.Value, 1001, 1999);
        counter.SkipCounter();
        counter.SkipCounter();
        Assert.Equal((2000, 1, 1), (counter.Output.Value, finished, passed));
    }

    [Theory]
    [InlineData("1.02:30:00", TimeDisplay.DisplayType.TimeOnly, false, "1 day 3 hours", "day", "hours")]
    [InlineData("23:59:30", TimeDisplay.DisplayType.TimeOnly, true, "1d 0h", "d", "h")]
    [InlineData("00:00:59.9", TimeDisplay.DisplayType.TimeOnly, true, "59s", "s", "")]
    [InlineData("00:01:01", TimeDisplay.DisplayType.Minimal, false, "2", "minutes", "")]
    [InlineData("-1", TimeDisplay.DisplayType.TimeLeft, false, "Ends in 0 seconds", "seconds", "")]
    public void Countdowns_are_rounded_up(string time, TimeDisplay.DisplayType type, bool isShort, string text, string unit, string second) =>
        Assert.Equal(new TimeDisplay(text, unit, second), TimeDisplay.GetFormattedTime(type, TimeSpan.Parse(time, CultureInfo.InvariantCulture), isShort));

    [Fact]
    public void Durations_are_written_in_words_as_clocks_and_as_race_times()
    {
        Assert.Equal("2h 5m", TimeFormatting.LocaliseDuration(new TimeSpan(2, 5, 30)));
        Assert.Equal("2 hours", TimeFormatting.LocaliseDuration(new TimeSpan(2, 5, 30), largestUnitOnly: true, useLongStrings: true));
        Assert.Equal("1d 00:05:07", TimeFormatting.LocaliseDuration(new TimeSpan(1, 0, 5, 7), dynamic: true));
        Assert.Equal("01:23:005", TimeFormatting.LocaliseDynamicRaceDuration(TimeSpan.FromSeconds(83.005)));
        Assert.Equal(("--:--:--", "01:23:45"), (TimeFormatting.LocaliseTimeTrialRaceDuration(default), TimeFormatting.LocaliseTimeTrialRaceDuration(TimeSpan.FromSeconds(83.456))));
        Assert.Equal(("+00:01:50", "-00:26:60", "00:00:00"), (Difference(61.5, 60), Difference(123.404, 150), Difference(60.001, 60)));

        static string Difference(double finish, double best) => TimeFormatting.LocaliseTimeTrialRaceDifference(TimeSpan.FromSeconds(finish), TimeSpan.FromSeconds(best));
    }

    [Fact]
    public void An_element_is_found_by_its_name_while_it_is_shown()
    {
        ElementIdentifier first = m_kit.AddComponent<ElementIdentifier>(), second = new SceneObject().AddComponent<ElementIdentifier>();
        first.SetID("button");
        second.SetID("button");
        Assert.Equal(m_kit, ElementRepository.Instance!.GetNamedElement("button"));
        m_kit.SetActive(false);
        Assert.Equal(second.SceneObject, ElementRepository.Instance.GetNamedElement("button"));
        second.SetID("other");
        Assert.Null(ElementRepository.Instance.GetNamedElement("button"));
    }

    private T Find<T>(string name) where T : Component
    {
        List<T> all = [];
        m_kit.GetComponentsInChildren(true, all);
        return all.Single(component => component.Name == name);
    }

    private static float Left(QXSlideAnimator panel) => ((RectTransform)panel.Transform).AnchorMin.X;
}
