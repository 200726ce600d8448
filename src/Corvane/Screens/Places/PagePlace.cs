using System.Collections;
using Corvane.Race.Presentation;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Places;

/// <summary>
/// Shows a place of the racing world behind a page, in the light of its zone. One picture is taken of it when the page comes: from then on the
/// page costs nothing while it rests, and the place takes no memory.
/// </summary>
public sealed class PagePlace : Component
{
    /// <summary>The picture has half as many points as the window, each way, and smooth edges: it is taken quickly, and softer than what lies before it.</summary>
    private const int Coarser = 2, Samples = 4;

    private const float FieldOfView = 30;
    private const float SecondsToFade = 0.4f;

    private static readonly Vector3 s_eye = new(0, 3, 0);
    private static readonly Quaternion s_look = Maths.Euler(3, 0, 0);

    private readonly RawImage m_image = null!;

    /// <summary>Holds the place that was seen until another one has come over it.</summary>
    private readonly RawImage m_before = null!;

    private string m_zone = "";

    /// <summary>The zone in the latest picture.</summary>
    private string m_pictured = "";
    private RenderTexture? m_picture;
    private Routine? m_showing;
    private SceneObject? m_land;
    private Mesh? m_mesh;
    private SceneLight? m_light;
    private SceneLight? m_lightBefore;

    private static (int Width, int Height) Size => (Math.Max(1, Screen.Width / Coarser), Math.Max(1, Screen.Height / Coarser));

    /// <summary>Where the page is. Another place fades in over the one that is seen, when that has come itself.</summary>
    public string Zone
    {
        get => m_zone;
        set
        {
            m_zone = value;
            if (m_land != null && m_zone != m_pictured)
            {
                PutLandAway();                                              // nobody has seen it
                Destroy(m_picture);
                TakePicture();
            }
        }
    }

    protected override void OnEnable() => TakePicture();

    /// <summary>The window may get another size, and the page another zone.</summary>
    protected override void Update()
    {
        if (m_land == null && !m_before.Enabled && m_picture is { } picture && (m_zone != m_pictured || (picture.Width, picture.Height) != Size))
        {
            TakePicture();
        }
    }

    protected override void OnDisable()
    {
        PutLandAway();
        Destroy(m_picture);
        Destroy(m_image.Texture);
        Destroy(m_before.Texture);
        (m_picture, m_image.Texture, m_before.Texture, m_image.Enabled, m_before.Enabled) = (null, null, null, false, false);
    }

    private void TakePicture()
    {
        bool isElsewhere = m_zone != m_pictured;
        m_pictured = m_zone;
        if (SceneRenderer.Current is not { } renderer || Resources.Load<Model>($"place_{m_zone}") is not { } model)
        {
            return;
        }
        m_picture = new RenderTexture(Size.Width, Size.Height, Samples);
        (m_land, m_mesh) = (new SceneObject($"place_{m_zone}"), model.Mesh(0));
        m_land.AddComponent<MeshRenderer>().Mesh = m_mesh;
        Camera eye = new SceneObject("eye", m_land.Transform).AddComponent<Camera>();
        (eye.Transform.LocalPosition, eye.Transform.LocalRotation, eye.FieldOfView, eye.TargetTexture) = (s_eye, s_look, FieldOfView, m_picture);
        (m_lightBefore, m_light) = (renderer.Light, ZoneLook.Load(m_zone).Light);
        renderer.Light = m_light;
        StopRoutine(m_showing);
        m_showing = StartRoutine(ShowPicture(isElsewhere && m_image.Enabled));
    }

    /// <summary>Pages come behind a cover. Whoever shows a picture in the frame that takes it waits until it is drawn; a frame later it is there.</summary>
    private IEnumerator ShowPicture(bool fades)
    {
        yield return null;
        PutLandAway();
        if (fades)
        {
            (m_before.Texture, m_before.Enabled, m_image.Texture) = (m_image.Texture, true, m_picture);
            yield return CurveSteps.Glide(SecondsToFade, ShowShare);
            Destroy(m_before.Texture);
            (m_before.Texture, m_before.Enabled) = (null, false);
        }
        else
        {
            Destroy(m_image.Texture);
            (m_image.Texture, m_image.Enabled) = (m_picture, true);
            ShowShare(1);
        }
    }

    private void ShowShare(float share) => m_image.Colour = m_image.Colour with { A = share };

    private void PutLandAway()
    {
        if (m_land == null)
        {
            return;
        }
        m_land.SetActive(false);                                            // what is destroyed is still seen in this frame
        if (SceneRenderer.Current is { } renderer && ReferenceEquals(renderer.Light, m_light))
        {
            renderer.Light = m_lightBefore!;
        }
        Destroy(m_land);
        Destroy(m_mesh);
        Resources.Unload<Model>(m_land.Name);
        m_land = null;
    }
}
