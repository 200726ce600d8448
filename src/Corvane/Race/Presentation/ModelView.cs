namespace Corvane.Race.Presentation;

/// <summary>Shows a model where its object is, coarser from afar. It may turn for ever.</summary>
public sealed class ModelView : Component
{
    private readonly string m_model = "";
    private readonly float m_turnsPerSecond;
    private readonly Vector3 m_turnAxis = Vector3.UnitY;
    private readonly float m_groundBelow;
    private readonly Transform? m_ground;
    private readonly float m_cullDistance = 200;
    private readonly bool m_throwsShadow = true;

    /// <summary>It grows thin this near before the camera, and is gone at half the way; 0 for never.</summary>
    private readonly float m_fadesFrom;
    private MeshRenderer? m_renderer;

    /// <summary>Shows another model, or the first one.</summary>
    public void Show(string name)
    {
        if (SceneRenderer.Current is null || name.Length == 0 || Resources.Load<Model>(name) is not { } model)
        {
            return;
        }
        m_renderer = m_renderer.OrNull() ?? GetComponent<MeshRenderer>().OrNull() ?? SceneObject.AddComponent<MeshRenderer>();
        (m_renderer.Mesh, m_renderer.FarMeshes) = (model.Mesh(0), [(18, model.Mesh(1)), (40, model.Mesh(2)), (80, model.Mesh(3))]);
        (m_renderer.ShadowMesh, m_renderer.CullDistance) = (m_throwsShadow ? model.Mesh(3) : null, m_cullDistance);
    }

    protected override void Awake() => Show(m_model);

    protected override void LateUpdate()
    {
        if (m_renderer == null)
        {
            return;
        }
        m_renderer.GroundHeight = (m_ground.OrNull() ?? Transform).Position.Y - m_groundBelow;
        if (m_fadesFrom > 0 && Camera.Main is { } camera)
        {
            m_renderer.Alpha = Maths.Clamp01((Vector3.Distance(camera.Transform.Position, Transform.Position) / m_fadesFrom * 2) - 1);
        }
        if (m_turnsPerSecond != 0)
        {
            Transform.LocalRotation = Maths.AngleAxis((float)(Time.Now * m_turnsPerSecond % 1 * 360), m_turnAxis);
        }
    }
}
