using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>The kart with its driver, as they are seen: wheels turn and steer, the body leans into bends and slides.</summary>
public sealed class RacerModel : Component
{
    private const float FarFrom = 40;
    private const float FrontWheelRadius = 0.33f;
    private const float RearWheelRadius = 0.42f;

    private readonly List<(Transform Wheel, Quaternion AtRest, float Radius, bool Steers)> m_wheels = [];
    private readonly List<MeshRenderer> m_parts = [];
    private string m_model = "";
    private Character m_character = null!;
    private Transform m_body = null!;
    private MeshRenderer m_whole = null!;
    private float m_rolled;
    private float m_lean;
    private float m_leanVelocity;

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>()!;
        if (SceneRenderer.Current is not null)
        {
            Build(Resources.Load<Model>(m_model)!);
        }
    }

    protected override void LateUpdate()
    {
        if (!m_character.IsInitialised || m_body is null)
        {
            return;
        }
        CharacterParameters handling = m_character.Params;
        float steer = handling.SteeringAngle / handling.SteeringMaxAngle;
        m_rolled += m_character.CurrentSpeed * Time.Delta;
        m_lean = Maths.SmoothDamp(m_lean, steer * m_character.CurrentSpeed / 50 * -7, ref m_leanVelocity, 0.12f);
        m_body.LocalRotation = Maths.Euler(0, handling.OversteeringAngle, m_lean);
        foreach ((Transform wheel, Quaternion atRest, float radius, bool steers) in m_wheels)
        {
            Quaternion turn = Maths.AngleAxis(steers ? steer * 24 : 0, Vector3.UnitY);
            wheel.LocalRotation = turn * atRest * Maths.AngleAxis(m_rolled / radius / Maths.DegreesToRadians % 360, Vector3.UnitX);
        }
        m_whole.GroundHeight = m_character.CurrentPosition.Y;
    }

    private void Build(Model model)
    {
        int grade = m_character.GetComponentInChildren<ControllerPlayer>() is null ? 2 : 0;
        ModelData data = model.Data(grade);
        var places = new Transform[data.Nodes.Count];
        for (int i = 0; i < places.Length; i++)
        {
            ModelNode node = data.Nodes[i];
            var part = new SceneObject(node.Name, node.Parent < 0 ? Transform : places[node.Parent]);
            (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale) = (node.Position, node.Rotation, node.Scale);
            places[i] = part.Transform;
            if (node.Triangles.Count > 0)
            {
                MeshRenderer renderer = part.AddComponent<MeshRenderer>();
                renderer.Mesh = new Mesh([.. node.Vertices], [.. node.Triangles]);
                renderer.CullDistance = FarFrom;
                m_parts.Add(renderer);
            }
            if (node.Name.StartsWith("wheel_", StringComparison.Ordinal))
            {
                bool front = node.Name[6] == 'f';
                m_wheels.Add((part.Transform, node.Rotation, front ? FrontWheelRadius : RearWheelRadius, front));
            }
        }
        m_body = places[0];
        m_whole = SceneObject.AddComponent<MeshRenderer>();
        m_whole.FarMeshes = [(FarFrom, model.Mesh(3))];
        m_whole.ShadowMesh = model.Mesh(3);
        m_whole.CullDistance = 350;
    }
}
