using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The kart with its driver, as they are seen: wheels turn and steer, the body leans into bends and slides.</summary>
public sealed class RacerModel : Component
{
    private const float FarFrom = 40;
    private const float FrontWheelRadius = 0.33f;
    private const float RearWheelRadius = 0.42f;

    /// <summary>Whoever is hit turns twice and hops meanwhile.</summary>
    private const float SpinSeconds = 0.9f;
    private const float SpinHeight = 0.7f;

    private static readonly Vector3 s_gold = new(1.35f, 1.05f, 0.35f);
    private static readonly Vector3 s_ghost = new(0.75f, 0.95f, 1.2f);

    private readonly List<(Transform Wheel, Quaternion AtRest, float Radius, bool Steers)> m_wheels = [];
    private readonly List<MeshRenderer> m_parts = [];
    private string m_model = "";
    private Character m_character = null!;
    private Transform m_body = null!;
    private Vector3 m_bodyAtRest;
    private MeshRenderer m_whole = null!;
    private float m_rolled;
    private float m_lean;
    private float m_leanVelocity;
    private double m_hitTime = double.NegativeInfinity;

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>()!;
        m_character.OnEffectTriggered += OnEffect;
        if (SceneRenderer.Current is not null)
        {
            Build(Engine.Resources.Load<Model>(m_model)!);
        }
    }

    protected override void LateUpdate()
    {
        if (!m_character.IsInitialised || m_body == null)
        {
            return;
        }
        CharacterParameters handling = m_character.Params;
        float steer = handling.SteeringAngle / handling.SteeringMaxAngle;
        m_rolled += m_character.CurrentSpeed * Time.Delta;
        m_lean = Maths.SmoothDamp(m_lean, steer * m_character.CurrentSpeed / 50 * -7, ref m_leanVelocity, 0.12f);
        float hit = Maths.Clamp01((float)(Time.Now - m_hitTime) / SpinSeconds), eased = 1 - ((1 - hit) * (1 - hit));
        m_body.LocalRotation = Maths.Euler(0, handling.OversteeringAngle + (eased * 720), m_lean);
        m_body.LocalPosition = m_bodyAtRest + new Vector3(0, MathF.Sin(hit * MathF.PI) * SpinHeight, 0);
        Paint(hit);
        foreach ((Transform wheel, Quaternion atRest, float radius, bool steers) in m_wheels)
        {
            Quaternion turn = Maths.AngleAxis(steers ? steer * 24 : 0, Vector3.UnitY);
            wheel.LocalRotation = turn * atRest * Maths.AngleAxis(m_rolled / radius / Maths.DegreesToRadians % 360, Vector3.UnitX);
        }
        m_whole.GroundHeight = m_character.CurrentPosition.Y;
    }

    private void OnEffect(CharacterEffectType effect, bool play)
    {
        if (play && effect is CharacterEffectType.CharacterWeaponHit or CharacterEffectType.CharacterWeaponBrambletHit)
        {
            m_hitTime = Time.Now;
        }
    }

    /// <summary>Ghosts are pale and thin, the invincible are golden, and a hit flashes twice.</summary>
    private void Paint(float hit)
    {
        bool ghost = m_character.Params.Ghosted, golden = m_character.Params.ActiveWeapons is { Count: > 0 } weapons && IsGolden(weapons);
        Vector3 tint = hit is > 0 and < 0.4f && (int)(hit * 10) % 2 == 0 ? new Vector3(2) : ghost ? s_ghost : golden ? s_gold : Vector3.One;
        float alpha = !m_character.IsVisible ? 0 : ghost ? 0.45f : 1;
        foreach (MeshRenderer part in m_parts)
        {
            (part.Tint, part.Alpha) = (tint, alpha);
        }
        (m_whole.Tint, m_whole.Alpha) = (tint, alpha);
    }

    private static bool IsGolden(IReadOnlyList<Weapon> weapons)
    {
        for (int i = 0; i < weapons.Count; i++)
        {
            if (weapons[i] is { Type: Glimlet.BoostInvincibility, State: Weapon.ProjectileState.Tracking })
            {
                return true;
            }
        }
        return false;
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
        (m_body, m_bodyAtRest) = (places[0], places[0].LocalPosition);
        m_whole = SceneObject.AddComponent<MeshRenderer>();
        m_whole.FarMeshes = [(FarFrom, model.Mesh(3))];
        m_whole.ShadowMesh = model.Mesh(3);
        m_whole.CullDistance = 350;
    }
}
