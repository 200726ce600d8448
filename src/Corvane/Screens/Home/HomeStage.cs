using Corvane.Data;

namespace Corvane.Screens.Home;

/// <summary>The clearing behind the menus, where the player's driver turns slowly in its kart.</summary>
public sealed class HomeStage : Component
{
    private const float DegreesPerSecond = 14;

    private static readonly SceneLight s_light = new()
    {
        ToSun = Vector3.Normalize(new Vector3(-0.55f, 0.75f, -0.6f)),
        Sun = new Vector3(0.92f, 0.84f, 0.7f),
        Sky = new Vector3(0.46f, 0.54f, 0.58f),
        Equator = new Vector3(0.42f, 0.47f, 0.5f),
        Ground = new Vector3(0.3f, 0.38f, 0.34f),
        MirrorSky = new Vector3(0.72f, 0.88f, 0.92f),
        MirrorGround = new Vector3(0.3f, 0.55f, 0.42f),
        Fog = new Vector3(0.58f, 0.88f, 0.78f),
        FogTowardsSun = new Vector3(0.66f, 0.92f, 0.8f),
        FogShape = new Vector3(0.02f, 16, 0.85f),
        Rim = new Vector3(0.12f),
        Zenith = new Vector3(0.2f, 0.55f, 0.68f),
        Middle = new Vector3(0.42f, 0.78f, 0.82f),
        Horizon = new Vector3(0.72f, 0.94f, 0.88f),
    };

    private readonly Transform m_turntable = null!;
    private MeshRenderer? m_kart;

    /// <summary>Puts a driver on the turntable.</summary>
    public void Show(CharacterDefinition driver)
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        m_kart = m_kart.OrNull() ?? AddModel(m_turntable, "racer_" + driver.Tag, 0.54f);
        Model model = Resources.Load<Model>("racer_" + driver.Tag)!;
        (m_kart.Mesh, m_kart.ShadowMesh) = (model.Mesh(0), model.Mesh(2));
    }

    protected override void Awake()
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        foreach (Transform prop in Transform.Children)
        {
            if (prop != m_turntable)
            {
                AddModel(prop, prop.Name, 0);
            }
        }
        AddModel(m_turntable, "turntable", 0);
    }

    /// <summary>Other places have had their own light meanwhile.</summary>
    protected override void OnEnable()
    {
        if (SceneRenderer.Current is { } picture)
        {
            (picture.Light, picture.Backdrop) = (s_light, null);
        }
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
