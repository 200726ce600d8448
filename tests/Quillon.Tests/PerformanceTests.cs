/*
 * Checks that a performance profile switches scene objects and the target frame rate. The
 * constructor writes a feature, three profiles and a scene to a temporary folder, registers the
 * folder, loads the scene and then initialises the systems. The tests change the profile through
 * m_performance and watch the glow object, which needs bloom at Medium, and
 * Quality.TargetFrameRate. Both the registries and the frame rate are static, so they are cleared
 * around each test.
 */
namespace Quillon.Tests;

public sealed class PerformanceTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;
    private readonly SceneObject m_scene;
    private readonly ScalablePerformance m_performance;

    public PerformanceTests()
    {
        ProcessManager.ForceReset();
        Resources.Clear();
        // The files name component types, so these are registered before the scene is loaded.
        ComponentTypes.Register(typeof(ScalablePerformance).Assembly);
        Write("bloom", """<ScalableFeature ID="Bloom"/>""");
        Write("weak", """<PerformanceProfile m_guid="1"><m_attributes><PerformanceAttribute Feature="bloom" Level="Low"/></m_attributes></PerformanceProfile>""");
        Write("strong", """<PerformanceProfile m_guid="2"><m_attributes><PerformanceAttribute Feature="bloom" Level="High"/></m_attributes></PerformanceProfile>""");
        Write("silent", """<PerformanceProfile m_guid="3"/>""");
        AssetFolder.Register(m_folder);
        Directory.CreateDirectory(Path.Combine(m_folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(m_folder, "templates"));
        File.WriteAllText(Path.Combine(m_folder, "scenes", "place.xml"), """
            <Scene>
              <Object name="systems">
                <VisualQualityManager m_framerateConfig="bloom">
                  <m_framerateConfigurations><FramerateConfiguration m_qualityLevel="Low" m_targetFramerate="30"/><FramerateConfiguration m_qualityLevel="High" m_targetFramerate="50"/></m_framerateConfigurations>
                </VisualQualityManager>
                <ScalablePerformance m_performanceProfiles="weak strong silent" m_defaultSetting="strong"/>
              </Object>
              <Object name="glow"><PerformanceDependency><m_requiredPerformanceAttribute Feature="bloom" Level="Medium"/></PerformanceDependency></Object>
            </Scene>
            """);
        Scenes.Source = new SceneFolder(m_folder);
        m_scene = Scenes.Load("place").Roots.First(root => root.Name == "glow");
        m_performance = ProcessManager.GetSystem<ScalablePerformance>()!;
        // Comes after loading, because the scene brings the ScalablePerformance system that is to
        // be initialised.
        ProcessManager.ProcessSystemAction(SystemAction.Initialise);
    }

    public void Dispose()
    {
        m_host.Dispose();
        // The rate is static and would otherwise carry over into other tests.
        Quality.TargetFrameRate = 0;
        Resources.Clear();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Scenes_and_picture_follow_the_profile()
    {
        // The default profile, strong, gives bloom High: that meets Medium, and the High
        // configuration sets 50.
        Assert.Equal((true, 50), (m_scene.ActiveSelf, Quality.TargetFrameRate));
        m_performance.SetPerformanceProfile("weak");
        Assert.Equal((false, 30), (m_scene.ActiveSelf, Quality.TargetFrameRate));
        m_performance.SetPerformanceProfile("strong");
        // Cleared first, so that the 30 below must come from the change of profile. The silent
        // profile says nothing of bloom: glow stays on, and the rate is that of the Low
        // configuration.
        Quality.TargetFrameRate = 0;
        m_performance.SetPerformanceProfile("silent");
        Assert.Equal((true, 30), (m_scene.ActiveSelf, Quality.TargetFrameRate));
    }

    [Fact]
    public void A_profile_of_ones_own_is_kept_in_a_file()
    {
        string path = Path.Combine(m_folder, "own.json");
        var profile = PerformanceProfileCustom.LoadOrCreate(path, "own");
        profile.SetAttributes([Resources.Load<ScalableFeature>("bloom")!]);
        // Each update goes one level up and wraps from VeryHigh to VeryLow. Starting from Medium,
        // five updates lead back to Medium, which is just enough for glow.
        string[] levels = [.. Enumerable.Range(0, 5).Select(_ =>
        {
            PerformanceProfileCustom.UpdateAttribute(profile.Attributes[0]);
            return PerformanceProfileCustom.GetAttributeSetting(profile.Attributes[0]);
        })];
        Assert.Equal(["Bloom (High)", "Bloom (VeryHigh)", "Bloom (VeryLow)", "Bloom (Low)", "Bloom (Medium)"], levels);

        m_performance.AddPerformanceProfile(profile);
        m_performance.SetPerformanceProfile("own");
        Assert.True(m_scene.ActiveSelf);
        profile.Attributes[0].Level = QualityLevel.Low;
        // Saving also applies the profile in use: glow goes off without another call to
        // SetPerformanceProfile.
        profile.UpdateAndSaveProfile(path);
        Assert.False(m_scene.ActiveSelf);
        // The file exists by now, so the level is read from it rather than created anew.
        Assert.Equal(QualityLevel.Low, PerformanceProfileCustom.LoadOrCreate(path, "again").GetAttribute("Bloom")?.Level);
    }

    private void Write(string name, string text) => File.WriteAllText(Path.Combine(m_folder, name + ".xml"), text);
}
