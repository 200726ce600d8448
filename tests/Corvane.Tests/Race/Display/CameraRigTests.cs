using System.Reflection;
using System.Xml.Linq;
using Corvane.Race.Presentation;
using Corvane.Ui.Kit;

namespace Corvane.Tests;

/// <summary>Rigs that are made of others.</summary>
public sealed class CameraRigTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public void Dispose() => m_race.Dispose();

    [Theory]
    [InlineData(false, 40, 12)]
    [InlineData(true, 70, 5)]
    public void A_condition_leads_from_one_rig_to_another(bool condition, float fieldOfView, float distance)
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        var weight = new ConditionalWeight();
        weight.SetData(this, condition);
        new SceneReader("test", _ => null).Read(XElement.Parse("""
            <Scene>
              <Object name="far"><CameraCarFollow id="far" m_fieldOfView="40" m_distanceFromTarget="12" m_invertWeight="true"/></Object>
              <Object name="near"><CameraCarFollow id="near" m_fieldOfView="70" m_distanceFromTarget="5"/></Object>
              <Object name="blended"><CameraCarFollow m_dependencies="#far #near" m_xAxisSmoothing="0"/></Object>
            </Scene>
            """, LoadOptions.SetLineInfo));
        CameraCarFollow far = Rig("far"), near = Rig("near"), rig = Rig("blended");
        Array.ForEach([far, near], part => typeof(CameraCarFollow).GetField("m_weight", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(part, weight));
        rig.OnReset();
        rig.UpdateTransform(0.1f);
        Assert.Equal(fieldOfView, rig.getFieldOfView);
        Assert.Equal(distance, Vector3.Distance(rig.Transform.Position, RaceRunner.Racers.Player!.CurrentPosition), 0.5);
    }

    private static CameraCarFollow Rig(string name)
    {
        List<CameraCarFollow> rigs = [];
        Scenes.FindComponents(false, rigs);
        return rigs.Find(rig => rig.SceneObject.Name == name)!;
    }
}
