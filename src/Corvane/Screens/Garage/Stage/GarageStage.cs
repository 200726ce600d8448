using Corvane.Input.Steering;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The room behind the pages of the garage, with the turntable for what they talk about.</summary>
public sealed class GarageStage : Component
{
    private static readonly SceneLight s_light = new()
    {
        ToSun = Vector3.Normalize(new Vector3(-0.45f, 0.8f, -0.6f)),
        Sun = new Vector3(0.9f, 0.86f, 0.8f),
        Sky = new Vector3(0.58f, 0.64f, 0.66f),
        Equator = new Vector3(0.52f, 0.57f, 0.6f),
        Ground = new Vector3(0.42f, 0.48f, 0.5f),
        MirrorSky = new Vector3(0.8f, 0.92f, 0.94f),
        MirrorGround = new Vector3(0.35f, 0.52f, 0.55f),
        FogShape = default,
        Rim = new Vector3(0.1f),
    };

    /// <summary>How far the eye goes aside where a film is shown before the turntable.</summary>
    private static readonly Vector3 s_besideFilm = new(-0.75f, -0.72f, 0);

    private const float GlimletExtent = 1.2f;
    private const float UsualAspect = 16 / 9f;
    private const float UsualFieldOfView = 30;

    private readonly CarPartPreviewController m_karts = null!;
    private readonly Transform m_glimletRoot = null!;
    private readonly TouchDraggingHelper m_dragHelper = null!;
    private readonly Camera m_eye = null!;
    private SceneObject? m_glimlet;
    private Vector3 m_aside;

    public CarPartPreviewController Karts => m_karts;

    /// <summary>Takes the power-up away for a while, such as when its card is shown in its place.</summary>
    public void SetGlimletVisible(bool visible) => m_glimletRoot.SceneObject.SetActive(visible);

    /// <summary>Puts a driver on the turntable, in the kart that the player gave it.</summary>
    public void Show(Characters driver)
    {
        RemoveGlimlet();
        m_karts.Show(driver);
    }

    /// <summary>Puts a power-up there, as large as a kart.</summary>
    public void Show(Glimlet glimlet)
    {
        m_karts.Unload();
        RemoveGlimlet();
        if (GlimletManager.GetPendingPowerupTemplateFor(glimlet) is { } template)
        {
            m_glimlet = Instantiate(template, m_glimletRoot);
            m_glimletRoot.LocalScale = new Vector3(GlimletExtent / Math.Max(ExtentOf(m_glimlet), 0.1f));
        }
    }

    /// <summary>Leaves room for a film before the turntable, or takes it back.</summary>
    public void MakeRoomForFilm(bool isShown)
    {
        Vector3 aside = isShown ? ReadingDirection.Turn(s_besideFilm) : default;
        m_eye.Transform.LocalPosition += aside - m_aside;
        m_aside = aside;
    }

    /// <summary>Where one reads from right to left, pages are turned round, and the turntable is on their other side.</summary>
    protected override void Awake()
    {
        m_karts.DragHelper = m_dragHelper;
        m_eye.Transform.LocalPosition = ReadingDirection.Turn(m_eye.Transform.LocalPosition);
    }

    /// <summary>Other places have had their own light meanwhile.</summary>
    protected override void OnEnable()
    {
        if (SceneRenderer.Current is { } picture)
        {
            (picture.Light, picture.Backdrop) = (s_light, null);
        }
    }

    /// <summary>Half the size of what is seen of a power-up as it hangs at a kart.</summary>
    private static float ExtentOf(SceneObject glimlet) =>
        glimlet.GetComponentInChildren<MeshRenderer>() is { Mesh: { } mesh } part && mesh.Bounds.Extents is var extents ? Math.Max(extents.X, Math.Max(extents.Y, extents.Z)) * part.Transform.LocalScale.X : 0;

    /// <summary>A window that is narrow for its height sees as much from left to right as any other.</summary>
    protected override void Update() => m_eye.FieldOfView = m_eye.Widen(UsualFieldOfView, UsualAspect);

    private void RemoveGlimlet()
    {
        Destroy(m_glimlet);
        m_glimlet = null;
    }
}
