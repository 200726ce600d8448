using Corvane.Localisation;
using Corvane.Screens.Garage;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The clearing behind the menus, where the player's driver turns slowly in its kart.</summary>
public sealed class HomeStage : Component
{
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

    private const float SecondsAside = 0.35f;
    private const float UsualAspect = 16 / 9f;

    /// <summary>In a window that is narrower for its height the kart would not fit between the edges.</summary>
    private const float NarrowestAspect = 0.95f;

    private readonly CarPartPreviewController m_karts = null!;
    private readonly Camera? m_camera;
    private readonly Vector3 m_cameraHome;

    /// <summary>For a window that is taller than broad: the kart stands below what lies beside it otherwise.</summary>
    private readonly Vector3 m_cameraUpright;
    private readonly Vector3 m_cameraAside;

    /// <summary>The same for a kart beside which something lies.</summary>
    private readonly float m_narrowestAspectBeside = NarrowestAspect;
    private Routine? m_cameraMove;
    private float m_usualFieldOfView;
    private bool m_isAside;
    private bool m_isUpright;

    /// <summary>Puts a driver on the turntable, in the kart that the player gave it.</summary>
    public void Show(Characters driver) => m_karts.Show(driver);

    /// <summary>Lets the camera look past what lies over the side where lines begin, or straight on again.</summary>
    public void LookAside(bool aside)
    {
        StopRoutine(m_cameraMove);
        (m_isAside, m_isUpright) = (aside, Screen.Width < Screen.Height);
        float way = Math.Min(1, (float)Screen.Width / Screen.Height / UsualAspect);                       // a narrower window would lose the kart at its edge
        Vector3 to = ReadingDirection.Turn(Vector3.Lerp(m_isUpright ? m_cameraUpright : m_cameraHome, m_cameraAside, aside ? way : 0));
        if (m_camera.OrNull()?.Transform is not { } camera)
        {
            return;
        }
        if (!IsActiveAndEnabled)
        {
            camera.LocalPosition = to;
            return;
        }
        Vector3 from = camera.LocalPosition;
        m_cameraMove = StartRoutine(CurveSteps.Glide(SecondsAside, share => camera.LocalPosition = Vector3.Lerp(from, to, EaseUtilities.OutCubic(share))));
    }

    protected override void Awake()
    {
        m_usualFieldOfView = m_camera.OrNull()?.FieldOfView ?? 0;
        LookAside(false);
    }

    protected override void Update()
    {
        if (m_isUpright != Screen.Width < Screen.Height)
        {
            LookAside(m_isAside);
        }
        if (m_camera.OrNull() is { } camera)
        {
            camera.FieldOfView = camera.Widen(m_usualFieldOfView, m_isUpright ? NarrowestAspect : m_narrowestAspectBeside);
        }
    }

    /// <summary>Other places have had their own light meanwhile.</summary>
    protected override void OnEnable()
    {
        if (SceneRenderer.Current is { } picture)
        {
            (picture.Light, picture.Backdrop) = (s_light, null);
        }
    }
}
