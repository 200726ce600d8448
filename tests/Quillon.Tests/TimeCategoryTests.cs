using System.Reflection;
using System.Xml.Linq;

namespace Quillon.Tests;

/// <summary>Categories of time that run at speeds of their own, in frames of 100 ms.</summary>
public sealed class TimeCategoryTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly TimeCategoryObject m_engine = Category("engine"), m_rivals = Category("rivals");
    private readonly TimeManager m_manager;

    public TimeCategoryTests()
    {
        ProcessManager.ForceReset();
        new SceneObject("host").AddComponent<RoutineUtils>();
        new SceneObject("clock").AddComponent<TimeScaler>();
        var configuration = new TimeCategoryConfiguration();
        typeof(TimeCategoryConfiguration).GetField("m_engineGlobalTime", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(configuration, m_engine);
        configuration.AddCategory(m_rivals);
        SystemConfiguration.AddConfig(configuration);
        m_manager = new SceneObject("times").AddComponent<TimeManager>();
        m_host.RunFrame(0.1);
    }

    public void Dispose()
    {
        (TimeScaler.Game, TimeScaler.System) = (1, 1);
        m_heard.Dispose();
        m_host.Dispose();
    }

    [Fact]
    public void Settings_are_multiplied_for_their_categories_alone()
    {
        StackableDataHandle first = m_manager.ApplyTimeSetting(Setting(m_rivals, 0.5f));
        m_manager.ApplyTimeSetting(Setting(m_rivals, 0.5f));
        Assert.Equal((0.25f, 1f), (m_manager.GetTimescale(m_rivals), m_manager.GetTimescale(m_engine)));
        m_manager.Reset();
        Assert.Equal(1, m_manager.GetTimescale(m_rivals));
        m_manager.RemoveTimeSetting(first);
        Assert.Equal(0.5f, m_manager.GetTimescale(m_rivals));
    }

    [Fact]
    public void A_scene_writes_a_setting_and_names_no_category_twice()
    {
        const string Slow = """<TimeCategorySetting m_category="rivals" m_timescale="0.25"/>""";
        ComponentTypes.Register(typeof(TimeCategoryTests).Assembly);
        Resources.Register<DataAsset>(name => name == "rivals" ? m_rivals : null);
        Read(Slow);
        m_manager.ApplyTimeSetting(EngineObject.Instantiate(Scenes.FindComponent<SlowMotion>()!).Setting);
        Assert.Equal((0.25f, 1f), (m_manager.GetTimescale(m_rivals), m_manager.GetTimescale(m_engine)));
        Assert.Throws<ContentException>(() => Read(Slow + Slow));

        static void Read(string list) =>
            new SceneReader("test", _ => null).Read(XElement.Parse($"<Scene><Object><SlowMotion><setting><m_list>{list}</m_list></setting></SlowMotion></Object></Scene>", LoadOptions.SetLineInfo));
    }

    [Fact]
    public void Who_runs_in_a_category_is_told_once_that_it_stands_still()
    {
        var runner = new Runner();
        m_manager.Subscribe(runner, m_rivals);
        m_host.RunFrame(0.1);
        StackableDataHandle stop = m_manager.ApplyTimeSetting(Setting(m_rivals, 0));
        m_host.RunFrame(0.1);
        m_host.RunFrame(0.1);
        m_manager.RemoveTimeSetting(stop);
        m_host.RunFrame(0.1);
        Assert.Equal(0.2f, m_manager.GetTotalTime(m_rivals), 0.001f);
        m_manager.Unsubscribe(runner, m_rivals);
        m_host.RunFrame(0.1);
        Assert.Equal(["0.1", "pause", "resume", "0.1"], runner.Calls);
    }

    [Fact]
    public void Categories_run_in_their_order_whoever_joined_first()
    {
        List<string> order = [];
        TimeCategoryObject last = Category("last");
        SystemConfiguration.GetConfig<TimeCategoryConfiguration>().AddCategory(last);
        m_manager.Subscribe(new Runner { OnStep = () => order.Add("last") }, last);
        m_manager.Subscribe(new Runner { OnStep = () => order.Add("rivals") }, m_rivals);
        m_host.RunFrame(0.1);
        Assert.Equal(["rivals", "last"], order);
    }

    /// <summary>The engine's category is one factor of several.</summary>
    [Fact]
    public void A_pause_of_the_game_holds()
    {
        m_manager.ApplyTimeSetting(Setting(m_engine, 0.5f));
        m_host.RunFrame(0.1);
        Assert.Equal(0.5f, Time.Scale);
        TimeScaler.Game = 0;
        m_host.RunFrame(0.1);
        Assert.Equal(0, Time.Scale);
    }

    [Fact]
    public void A_wait_takes_twice_as_long_at_half_speed()
    {
        m_manager.ApplyTimeSetting(Setting(m_rivals, 0.5f));
        int frames = 0;
        bool isOver = false;
        RoutineUtils.RunRoutine(TimeScaledUtilities.DelayFixedSecondsRoutine(0.5f, m_rivals, () => isOver = true));
        for (; !isOver && frames < 50; frames++)
        {
            m_host.RunFrame(0.1);
        }
        Assert.InRange(frames, 10, 11);
    }

    private static TimeCategoryObject Category(string name)
    {
        var category = new TimeCategoryObject { Name = name };
        typeof(DataAssetWithGuid).GetField("m_guid", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(category, name);
        return category;
    }

    private static TimeSetting Setting(TimeCategoryObject category, float scale)
    {
        var setting = new TimeSetting();
        setting.SetCategory(category, scale);
        return setting;
    }

    private sealed class Runner : ITimeScaled
    {
        public List<string> Calls { get; } = [];

        public Action? OnStep { get; init; }

        public bool IsPaused { get; set; }

        public void OnUpdate(float deltaTime)
        {
            Calls.Add(deltaTime.ToString("0.0", System.Globalization.CultureInfo.InvariantCulture));
            OnStep?.Invoke();
        }

        public void OnPause() => Calls.Add("pause");

        public void OnResume() => Calls.Add("resume");
    }
}

/// <summary>Holds what a scene says about time.</summary>
public sealed class SlowMotion : Component
{
    public TimeSetting Setting { get; set; } = new();
}
