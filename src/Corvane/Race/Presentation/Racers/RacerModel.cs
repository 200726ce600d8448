using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Simulation.Abilities;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The kart with its driver, as they are seen: wheels turn and steer, the body leans, jolts and shakes.</summary>
public sealed class RacerModel : Component
{
    private const float FarFrom = 40;

    /// <summary>How solid a racer is while it flickers.</summary>
    private const float FlickerAlpha = 0.4f;

    /// <summary>Others grow thin this near before the camera, and are gone at half the way.</summary>
    private const float InTheWay = 5;

    private const float FrontWheelRadius = 0.33f;
    private const float RearWheelRadius = 0.42f;
    private const float SteeringWheelTurn = 80;
    private const string WheelName = "wheel_";
    private const string SeatName = "seat";

    private static readonly Vector3 s_flash = new(2);

    private readonly List<(ModelPart Wheel, float Radius, bool Steers)> m_wheels = [];
    private readonly List<MeshRenderer> m_parts = [];
    private readonly string m_model = "";
    private readonly Posture m_posture = null!;
    private readonly Transform m_chassis = null!;
    private readonly DriverPose m_driver = null!;
    private readonly CarPartVisualConfigurer m_configurer = null!;
    private readonly Material m_kartMaterial = null!;
    private readonly Material m_otherMaterial = null!;
    private Character m_character = null!;
    private ModelPart m_body;
    private ModelPart m_steeringWheel;
    private ModelPart? m_pinwheel;
    private MeshRenderer m_whole = null!;
    private float m_rolled;
    private float m_lean;
    private float m_leanVelocity;
    private bool m_isGhost;
    private bool m_isGolden;

    /// <summary>Above a half the racer is white; clips let it flash.</summary>
    public float Flash { get; set; }

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>()!;
        if (SceneRenderer.Current is not null)
        {
            Build(Engine.Resources.Load<Model>(m_model)!);
        }
    }

    protected override void LateUpdate()
    {
        if (!m_character.IsInitialised || m_parts.Count == 0)
        {
            return;
        }
        m_rolled += m_character.CurrentSpeed * Time.Delta;
        m_whole.GroundHeight = m_character.CurrentPosition.Y;
        Paint();
        PlaceBody();
        if (m_parts[0].IsVisible)
        {
            TurnWheels();
            m_driver.Show(m_character);
        }
    }

    /// <summary>All of the kart stands across its way, hops and spins; on its wheels the body leans into bends, and the road's edge shakes it.</summary>
    private void PlaceBody()
    {
        CharacterParameters handling = m_character.Params;
        m_lean = Maths.SmoothDamp(m_lean, handling.SteeringAngle / handling.SteeringMaxAngle * m_character.CurrentSpeed / 50 * -7, ref m_leanVelocity, 0.12f);
        m_chassis.LocalRotation = Maths.Euler(m_posture.Pitch, handling.OversteeringAngle + m_posture.Yaw, m_posture.Roll);
        m_chassis.LocalPosition = new Vector3(0, m_posture.Rise, 0);
        float time = (float)(Time.Now % 60), shake = handling.IsGrinding ? Math.Min(1, m_character.CurrentSpeed / 20) : 0;
        m_body.Transform.LocalRotation = Maths.Euler(shake * 1.5f * MathF.Sin(time * 83), 0, m_lean + (shake * 2.5f * MathF.Sin(time * 67)));
        m_body.Transform.LocalPosition = m_body.Position + new Vector3(0, shake * 0.05f * MathF.Sin(time * 91), 0);
        m_body.Transform.LocalScale = m_posture.Scale;
        m_posture.Relax();
    }

    private void TurnWheels()
    {
        float steer = m_character.Params.SteeringAngle / m_character.Params.SteeringMaxAngle;
        Quaternion turn = Maths.AngleAxis(steer * 24, Vector3.UnitY);
        foreach ((ModelPart wheel, float radius, bool steers) in m_wheels)
        {
            Quaternion rolled = wheel.Rotation * Maths.AngleAxis(m_rolled / radius / Maths.DegreesToRadians % 360 * (wheel.Position.X < 0 ? -1 : 1), Vector3.UnitX);
            wheel.Transform.LocalRotation = steers ? turn * rolled : rolled;
        }
        m_steeringWheel.Transform.LocalRotation = m_steeringWheel.Rotation * Maths.AngleAxis(steer * SteeringWheelTurn, Vector3.UnitY);
        if (m_pinwheel is { } pinwheel)
        {
            pinwheel.Transform.LocalRotation = pinwheel.Rotation * Maths.AngleAxis(m_rolled * 40 % 360, Vector3.UnitZ);
        }
    }

    /// <summary>Ghosts are pale and thin, the invincible drive gold, and a hit flashes.</summary>
    private void Paint()
    {
        bool ghost = m_character.Params.Ghosted, golden = m_character.Params.ActiveWeapons is { Count: > 0 } weapons && IsGolden(weapons);
        if (ghost != m_isGhost)
        {
            m_isGhost = ghost;
            m_character.SetMaterialEffect(CharacterMaterialEffectComponent.Type.GlimletGhostEffect, ghost);
        }
        if (golden != m_isGolden)
        {
            m_isGolden = golden;
            Gild(golden);
        }
        (Vector3 tint, float alpha) = (Flash > 0.5f ? s_flash : Vector3.One, Alpha());
        foreach (MeshRenderer part in m_parts)
        {
            (part.Tint, part.Alpha) = (tint, alpha);
        }
        (m_whole.Tint, m_whole.Alpha) = (tint, alpha);
        Flash = 0;
    }

    private float Alpha()
    {
        if (!m_character.IsVisible)
        {
            return 0;
        }
        float alpha = m_character.IsVisibleSet(CharacterBase.VisibleFlag.Invincibility) ? FlickerAlpha : 1;
        return m_character.IsFriendlyDominant || Camera.Main is not { } camera
            ? alpha : alpha * Maths.Clamp01((Vector3.Distance(camera.Transform.Position, m_character.Transform.Position) / InTheWay * 2) - 1);
    }

    private void Gild(bool golden)
    {
        if (golden)
        {
            m_configurer.SetVariant(CarPartVisualConfigurer.Variant.Golden);
        }
        else
        {
            m_configurer.ResetVariant();
        }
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
        var isUnpainted = new bool[places.Length];
        for (int i = 0; i < places.Length; i++)
        {
            ModelNode node = data.Nodes[i];
            var part = new SceneObject(node.Name, node.Parent < 0 || IsWheel(node.Name) ? m_chassis : places[node.Parent]);
            (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale) = (node.Position, node.Rotation, node.Scale);
            places[i] = part.Transform;
            isUnpainted[i] = node.Name == SeatName || IsWheel(node.Name) || (node.Parent >= 0 && isUnpainted[node.Parent]);
            if (node.Triangles.Count > 0)
            {
                MeshRenderer renderer = part.AddComponent<MeshRenderer>();
                renderer.Mesh = new Mesh([.. node.Vertices], [.. node.Triangles]);
                renderer.CullDistance = FarFrom;
                renderer.SharedMaterial = isUnpainted[i] ? m_otherMaterial : m_kartMaterial;
                m_configurer.AddTarget(renderer);
                m_parts.Add(renderer);
            }
        }
        FindParts(places);
        m_whole = SceneObject.AddComponent<MeshRenderer>();
        m_whole.FarMeshes = [(FarFrom, model.Mesh(3))];
        m_whole.ShadowMesh = model.Mesh(3);
        m_whole.CullDistance = 350;
        m_whole.SharedMaterial = m_kartMaterial;
        m_configurer.AddTarget(m_whole);
    }

    /// <summary>A single exhaust in the middle is both of them.</summary>
    private void FindExhaust(Transform place)
    {
        CharacterEmitters emitters = GetComponentInParent<CharacterEmitters>()!;
        if (place.LocalPosition.X <= 0)
        {
            emitters.Follow(CharacterEmitters.Location.ExhaustLeft, place);
        }
        if (place.LocalPosition.X >= 0)
        {
            emitters.Follow(CharacterEmitters.Location.ExhaustRight, place);
        }
    }

    private static bool IsWheel(string part) => part.StartsWith(WheelName, StringComparison.Ordinal);

    private void FindParts(Transform[] places)
    {
        ModelPart seat = default, head = default;
        List<ModelPart> worn = [];
        foreach (Transform place in places)
        {
            var part = new ModelPart(place);
            switch (place.Name)
            {
                case "root": m_body = part; break;
                case "steering": m_steeringWheel = part; break;
                case "pinwheel": m_pinwheel = part; break;
                case "exhaust" or "exhaust_mirrored": FindExhaust(place); break;
                case SeatName: seat = part; break;
                case "head": head = part; break;
                default:
                    if (IsWheel(place.Name))
                    {
                        bool front = place.Name[WheelName.Length] == 'f';
                        m_wheels.Add((part, front ? FrontWheelRadius : RearWheelRadius, front));
                    }
                    else if (place.Parent == seat.Transform || place.Parent == head.Transform)
                    {
                        worn.Add(part);
                    }
                    break;
            }
        }
        m_driver.SetParts(m_character, seat, head, worn);
    }
}
