using System.Collections;
using Corvane.Race.Presentation;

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

    private static readonly Vector3 s_eye = new(0, 3, 0);
    private static readonly Quaternion s_look = Maths.Euler(3, 0, 0);

    private readonly string m_zone = "";
    private readonly string m_model = "";
    private readonly RawImage m_image = null!;
    private RenderTexture? m_picture;
    private SceneObject? m_land;
    private Mesh? m_mesh;
    private SceneLight? m_light;
    private SceneLight? m_lightBefore;

    private static (int Width, int Height) Size => (Math.Max(1, Screen.Width / Coarser), Math.Max(1, Screen.Height / Coarser));

    protected override void OnEnable() => TakePicture();

    /// <summary>The window may get another size.</summary>
    protected override void Update()
    {
        if (m_land == null && m_picture is { } picture && (picture.Width, picture.Height) != Size)
        {
            TakePicture();
        }
    }

    protected override void OnDisable()
    {
        PutLandAway();
        Destroy(m_picture);
        Destroy(m_image.Texture);
        (m_picture, m_image.Texture, m_image.Enabled) = (null, null, false);
    }

    private void TakePicture()
    {
        if (SceneRenderer.Current is not { } renderer || Resources.Load<Model>(m_model) is not { } model)
        {
            return;
        }
        m_picture = new RenderTexture(Size.Width, Size.Height, Samples);
        (m_land, m_mesh) = (new SceneObject(m_model), model.Mesh(0));
        m_land.AddComponent<MeshRenderer>().Mesh = m_mesh;
        Camera eye = new SceneObject("eye", m_land.Transform).AddComponent<Camera>();
        (eye.Transform.LocalPosition, eye.Transform.LocalRotation, eye.FieldOfView, eye.TargetTexture) = (s_eye, s_look, FieldOfView, m_picture);
        (m_lightBefore, m_light) = (renderer.Light, ZoneLook.Load(m_zone).Light);
        renderer.Light = m_light;
        StartRoutine(ShowPicture());
    }

    /// <summary>Pages come behind a cover. Whoever shows a picture in the frame that takes it waits until it is drawn; a frame later it is there.</summary>
    private IEnumerator ShowPicture()
    {
        yield return null;
        PutLandAway();
        Destroy(m_image.Texture);
        (m_image.Texture, m_image.Enabled) = (m_picture, true);
    }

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
        Resources.Unload<Model>(m_model);
        m_land = null;
    }
}
