using Corvane.Data;
using Corvane.Race.Presentation;

namespace Corvane.Screens.Home;

/// <summary>The clearing behind the menus, where the player's driver turns slowly in its kart.</summary>
public sealed class HomeStage : Component
{
    private const float DegreesPerSecond = 14;

    private string m_zone = "";
    private Transform m_turntable = null!;
    private MeshRenderer? m_kart;

    /// <summary>Puts a driver on the turntable.</summary>
    public void Show(CharacterDefinition driver)
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        m_kart ??= AddModel(m_turntable, "racer_" + driver.Tag, 0.54f);
        Model model = Resources.Load<Model>("racer_" + driver.Tag)!;
        (m_kart.Mesh, m_kart.ShadowMesh) = (model.Mesh(0), model.Mesh(2));
    }

    protected override void Awake()
    {
        if (SceneRenderer.Current is not { } picture)
        {
            return;
        }
        ZoneLook zone = ZoneLook.Load(m_zone);
        (picture.Light, picture.Backdrop) = (zone.Light, Backdrop.Build(zone, 3));
        foreach (Transform prop in Transform.Children)
        {
            if (prop != m_turntable)
            {
                AddModel(prop, prop.Name, 0);
            }
        }
        AddModel(m_turntable, "turntable", 0);
    }

    protected override void Update() => m_turntable.Rotate(new Vector3(0, DegreesPerSecond * Time.UnscaledDelta, 0));

    private static MeshRenderer AddModel(Transform place, string name, float height)
    {
        var made = new SceneObject(name, place);
        made.Transform.LocalPosition = new Vector3(0, height, 0);
        MeshRenderer renderer = made.AddComponent<MeshRenderer>();
        Model model = Resources.Load<Model>(name)!;
        renderer.Mesh = model.Mesh(0);
        renderer.GroundHeight = height;
        renderer.ShadowMesh = name is "clearing" or "turntable" ? null : model.Mesh(3);
        return renderer;
    }
}
