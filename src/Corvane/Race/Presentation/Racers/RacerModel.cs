/*
 * Builds the driver and the kart's parts from model data and poses and paints them each frame.
 * Awake sets the grade and builds the driver's model, so it has to run before Add brings further
 * parts; both go through Build, which fills the lists that the later steps walk. LateUpdate paints
 * a racer in a race, then places the body, lets gold glint and turns the wheels. The places at
 * rest kept in ModelPart are the base of each pose, so turns do not pile up from frame to frame.
 */
using Corvane.Data;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The kart with its driver, as they are seen: wheels turn and steer, the body leans, jolts and shakes.</summary>
public sealed class RacerModel : Component
{
    private const float FarFrom = 40;
    private const float NotSeenFrom = 350;

    /// <summary>Others grow thin this near before the camera, and are gone at half the way.</summary>
    private const float InTheWay = 7;

    private const float SteeringWheelTurn = 80;
    private const float SecondsBetweenGlints = 3.4f;
    private const float GlintSeconds = 0.5f;
    private const float GlintStrength = 0.5f;
    private const string WheelName = "wheel";
    private const string SeatName = "seat";

    private static readonly Vector3 s_flash = new(2);

    /// <summary>Tells the team; it grows thin with the kart.</summary>
    private readonly MeshRenderer m_pennant = null!;

    private readonly List<ModelPart> m_wheels = [];

    /// <summary>All that moves by itself, as it is seen from near by.</summary>
    private readonly List<MeshRenderer> m_parts = [];

    /// <summary>The driver and each part of the kart as one, for whoever is far away, with their shadows.</summary>
    private readonly List<MeshRenderer> m_wholes = [];
    private readonly string m_model = "";
    private readonly Posture m_posture = null!;
    private readonly Transform m_chassis = null!;
    private readonly Transform m_root = null!;
    private readonly DriverPose m_driver = null!;
    private readonly CarPartVisualConfigurer m_configurer = null!;
    private readonly Material m_kartMaterial = null!;
    private readonly Material m_otherMaterial = null!;
    private readonly Material m_invincibleMaterial = null!;

    /// <summary>What wears the paint of the kart, and what changes how its pieces look.</summary>
    private readonly List<MeshRenderer> m_painted = [];
    private readonly List<CarPartVisualConfigurer> m_configurers = [];
    private Character m_character = null!;
    private ModelPart m_body;
    private ModelPart? m_steeringWheel;
    private ModelPart? m_pinwheel;
    private int m_grade;
    private float m_rolled;
    private float m_lean;
    private float m_leanVelocity;
    private bool m_isGhost;
    private bool m_isGolden;
    private bool m_isGlinting;

    /// <summary>From -1 for left to 1; nobody steers a kart that is only looked at.</summary>
    private float Steer => m_character.IsInitialised ? m_character.Params.SteeringAngle / m_character.Params.SteeringMaxAngle : 0;

    /// <summary>Whether a kart that is only looked at is of gold all over.</summary>
    public bool IsShining { get; set; }

    /// <summary>Above a half the racer is white; clips let it flash.</summary>
    public float Flash { get; set; }

    /// <summary>Adds a part of the kart, which stands in its place already.</summary>
    public void Add(Model model, Transform part, CarPartVisualConfigurer configurer)
    {
        // A part that hangs below a wheel gets the other material, which keeps it out of
        // m_painted, so it does not turn gold with the body.
        foreach (Transform place in Build(model, part, configurer, part.Parent!.Name.StartsWith(WheelName, StringComparison.Ordinal) ? m_otherMaterial : m_kartMaterial))
        {
            switch (place.Name)
            {
                case "steering": m_steeringWheel = new ModelPart(place); break;
                case "exhaust" or "exhaust_mirrored": FollowExhaust(place); break;
                default: break;
            }
        }
    }

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>()!;
        // Build reads nodes and meshes at this one grade, and the index of a node is also the
        // index of its mesh, so both have to be asked for with the same value.
        m_grade = m_character.GetComponentInChildren<ControllerPlayer>() is null ? 1 : 0;
        if (SceneRenderer.Current is not null)
        {
            m_body = new ModelPart(m_root);
            m_wheels.AddRange(m_chassis.Children.Where(place => place.Name.StartsWith(WheelName, StringComparison.Ordinal)).Select(wheel => new ModelPart(wheel)));
            FindDriver(Build(m_model.Asset<Model>()!, m_root, m_configurer, m_kartMaterial));
            m_parts.Add(m_pennant);
        }
    }

    protected override void LateUpdate()
    {
        // Nothing has been built, as happens where there is no scene renderer.
        if (m_parts.Count == 0)
        {
            return;
        }
        if (m_character.IsInitialised)
        {
            m_rolled += m_character.CurrentSpeed * Time.Delta;
            Paint();
        }
        else if (!m_character.AnimationController.IsInPreview)
        {
            // Neither in a race nor in a preview: the pose stays as it was.
            return;
        }
        PlaceBody();
        Glint(m_character.IsInitialised ? m_character.AreAllCarPartsGold() : IsShining);
        foreach (MeshRenderer whole in m_wholes)
        {
            whole.GroundHeight = m_character.Transform.Position.Y;
        }
        // Wheels and driver are posed only while a near part is visible. The way rolled is added
        // up before this test, so the wheels stand right when they are seen again.
        if (m_parts.Exists(part => part.IsVisible))
        {
            TurnWheels();
            m_driver.Show(m_character);
        }
    }

    /// <summary>All of the kart stands across its way, hops and spins; on its wheels the body leans into bends, and the road's edge shakes it.</summary>
    private void PlaceBody()
    {
        // The remainder is taken before the cast, so the float stays below 60 and the fast sines
        // below keep fine steps however long the clock has run.
        float across = 0, shake = 0, time = (float)(Time.Now % 60);
        if (m_character.IsInitialised)
        {
            // Full steering to the right at speed 50 aims at -7 degrees, half steering at speed 25
            // at -1.75. The damping keeps a sudden turn of the wheel from tipping the body at
            // once.
            m_lean = Maths.SmoothDamp(m_lean, Steer * m_character.CurrentSpeed / 50 * -7, ref m_leanVelocity, 0.12f);
            across = m_character.Params.OversteeringAngle;
            // Grinding at speed 10 shakes by half, and from 20 on fully.
            shake = m_character.Params.IsGrinding ? Math.Min(1, m_character.CurrentSpeed / 20) : 0;
        }
        m_chassis.LocalRotation = Maths.Euler(m_posture.Pitch, across + m_posture.Yaw, m_posture.Roll);
        m_chassis.LocalPosition = new Vector3(0, m_posture.Rise, 0);
        // At full shake the body pitches by up to 1.5 and rolls by up to 2.5 degrees. The three
        // sines run at different rates, so pitch, roll and height do not move in step.
        m_body.Transform.LocalRotation = Maths.Euler(shake * 1.5f * MathF.Sin(time * 83), 0, m_lean + (shake * 2.5f * MathF.Sin(time * 67)));
        m_body.Transform.LocalPosition = m_body.Position + new Vector3(0, shake * 0.05f * MathF.Sin(time * 91), 0);
        m_body.Transform.LocalScale = m_posture.Scale;
        m_posture.Relax();
    }

    private void TurnWheels()
    {
        float steer = Steer;
        Quaternion turn = Maths.AngleAxis(steer * 24, Vector3.UnitY);
        foreach (ModelPart wheel in m_wheels)
        {
            // Way divided by radius gives radians, and Scale.Y serves as the radius: a way of 1 on
            // a wheel of 0.5 is 2 radians, about 115 degrees. Wheels with a negative X turn the
            // other way about their own axis.
            Quaternion rolled = wheel.Rotation * Maths.AngleAxis(m_rolled / wheel.Scale.Y / Maths.DegreesToRadians % 360 * (wheel.Position.X < 0 ? -1 : 1), Vector3.UnitX);
            // Wheels in front, with a positive Z, also steer by up to 24 degrees. The steering
            // stands on the left so that it turns about the chassis's upright axis; on the right
            // its axis would roll with the wheel.
            wheel.Transform.LocalRotation = wheel.Position.Z > 0 ? turn * rolled : rolled;
        }
        if (m_steeringWheel is { } steeringWheel)
        {
            steeringWheel.Transform.LocalRotation = steeringWheel.Rotation * Maths.AngleAxis(steer * SteeringWheelTurn, Vector3.UnitY);
        }
        if (m_pinwheel is { } pinwheel)
        {
            // One full turn for each 9 of way, since 9 * 40 is 360.
            pinwheel.Transform.LocalRotation = pinwheel.Rotation * Maths.AngleAxis(m_rolled * 40 % 360, Vector3.UnitZ);
        }
    }

    /// <summary>Ghosts are pale and thin, not so whom they haunt; the invincible drive gold, and a hit flashes.</summary>
    private void Paint()
    {
        // Without weapons, be the list null or empty, the racer is not golden.
        bool ghost = m_character.Params.GhostPowerupActive, golden = m_character.Params.ActiveWeapons is { Count: > 0 } weapons && IsGolden(weapons);
        // Ghost and gold are compared with the last frame, so materials are swapped only when a
        // state turns, while tint and alpha are written every frame.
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
        foreach (MeshRenderer whole in m_wholes)
        {
            (whole.Tint, whole.Alpha) = (tint, alpha);
        }
        // Used up by each painting: whoever wants the racer to stay white has to set it again
        // before the next one.
        Flash = 0;
    }

    private float Alpha()
    {
        if (!m_character.IsVisible)
        {
            return 0;
        }
        // The player's own racer stays solid however near the camera is, and so does everyone when
        // there is no camera.
        if (m_character.IsFriendlyDominant || Camera.Main is not { } camera)
        {
            return 1;
        }
        // At a distance of 7 the share is 1, at 5.25 it is 0.5 and gives an alpha of 0.25, and
        // from 3.5 inwards it is 0.
        float share = Maths.Clamp01((Vector3.Distance(camera.Transform.Position, m_character.Transform.Position) / InTheWay * 2) - 1);
        return share * share;
    }

    private void Gild(bool golden)
    {
        // Runs in both directions and before the gold goes on. When gold ends, this is all that
        // happens, because the loop below asks for golden.
        foreach (CarPartVisualConfigurer configurer in m_configurers)
        {
            configurer.ResetVariant();
        }
        for (int i = 0; golden && i < m_painted.Count; i++)
        {
            m_painted[i].SharedMaterial = m_invincibleMaterial;
        }
    }

    /// <summary>Now and then a light runs over the gold.</summary>
    private void Glint(bool isGold)
    {
        // The light swells and fades as half a sine: 0 at the start, 0.5 after 0.25 seconds, 0
        // again at 0.5, then nothing until 3.4 seconds are over.
        float time = (float)(Time.Now % SecondsBetweenGlints), strength = isGold && time < GlintSeconds ? GlintStrength * MathF.Sin(MathF.PI * time / GlintSeconds) : 0;
        // The old flag lets one more pass through after the light has ended, which sets the
        // strength to 0; after that the configurers are left alone.
        if (strength > 0 || m_isGlinting)
        {
            m_isGlinting = strength > 0;
            foreach (CarPartVisualConfigurer configurer in m_configurers)
            {
                configurer.SetHighlightStrength(strength);
            }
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

    /// <summary>Makes what a model consists of, its root at the given place. Seat and driver are not painted like a kart.</summary>
    private Transform[] Build(Model model, Transform root, CarPartVisualConfigurer configurer, Material material)
    {
        ModelData data = model.Data(m_grade);
        var places = new Transform[data.Nodes.Count];
        var isUnpainted = new bool[places.Length];
        for (int i = 0; i < places.Length; i++)
        {
            ModelNode node = data.Nodes[i];
            // A parent has to come before its children in the list, or its place would still be
            // null here. A negative parent means the node hangs at the root.
            places[i] = new SceneObject(node.Name, node.Parent < 0 ? root : places[node.Parent]).Transform;
            (places[i].LocalPosition, places[i].LocalRotation, places[i].LocalScale) = (node.Position, node.Rotation, node.Scale);
            // Handed down from parent to child, so a head on the seat and a hat on that head are
            // unpainted too. This also relies on parents coming first.
            isUnpainted[i] = node.Name == SeatName || (node.Parent >= 0 && isUnpainted[node.Parent]);
            if (node.Triangles.Count > 0)
            {
                m_parts.Add(Show(places[i], model.MeshOf(m_grade, i), FarFrom, isUnpainted[i] ? m_otherMaterial : material, configurer));
            }
        }
        m_configurers.Add(configurer);
        // Has no near mesh: the single pieces are culled at FarFrom, the distance given to the far
        // mesh below, so the two have to change together. The driver's whole gets the other
        // material and so is never gilded.
        MeshRenderer whole = Show(root, null, NotSeenFrom, root == m_root ? m_otherMaterial : material, configurer);
        whole.FarMeshes = [(FarFrom, model.Mesh(3))];
        whole.ShadowMesh = model.Mesh(3);
        m_wholes.Add(whole);
        return places;
    }

    private MeshRenderer Show(Transform place, Mesh? mesh, float distance, Material material, CarPartVisualConfigurer configurer)
    {
        MeshRenderer renderer = place.SceneObject.AddComponent<MeshRenderer>();
        (renderer.Mesh, renderer.CullDistance, renderer.SharedMaterial) = (mesh, distance, material);
        configurer.AddTarget(renderer);
        // The material given here decides whether Gild will reach the renderer.
        if (material == m_kartMaterial)
        {
            m_painted.Add(renderer);
        }
        return renderer;
    }

    /// <summary>A single exhaust in the middle is both of them.</summary>
    private void FollowExhaust(Transform place)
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

    private void FindDriver(Transform[] places)
    {
        ModelPart seat = default, head = default;
        List<ModelPart> worn = [];
        foreach (Transform place in places)
        {
            var part = new ModelPart(place);
            switch (place.Name)
            {
                case "pinwheel": m_pinwheel = part; break;
                case SeatName: seat = part; break;
                case "head": head = part; break;
                default:
                    // Only direct children of seat or head are handed over as worn; what hangs
                    // deeper moves along with its parent. Seat and head are known by now, as
                    // parents come first.
                    if (place.Parent == seat.Transform || place.Parent == head.Transform)
                    {
                        worn.Add(part);
                    }
                    break;
            }
        }
        m_driver.SetParts(m_character, seat, head, worn);
    }
}
