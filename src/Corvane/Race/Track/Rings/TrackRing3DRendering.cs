/*
 * Draws rings with a pool of renderers that are reused from frame to frame. During a frame AddRing
 * gathers the rings, sorted by depth and cut to the maximum; LateUpdate then gives each visible
 * one a renderer, hides the renderers left over and empties the list. A ring therefore has to be
 * added again in every frame in which it shall be seen.
 */
using Corvane.Platform;

namespace Corvane.Race.Track;

/// <summary>Shows the rings nearest to the camera, all turning together.</summary>
[ExecutionOrder(FrameOrder.Rings)]
public sealed class TrackRing3DRendering : Component
{
    /// <summary>How far below a ring's middle the road is; its light lies there.</summary>
    private const float AboveRoad = 1;

    private static readonly Colour s_light = Colour.Parse("#16C2CF");

    private readonly List<Ring> m_ringSequence = [];
    private readonly List<MeshRenderer> m_shown = [];
    private Model? m_model;

    /// <summary>More are not drawn; the nearest ones count.</summary>
    public int MaximumRingsToRender { get; private set; } = 100;

    /// <summary>Adds a ring to those of this frame, the nearest first.</summary>
    public void AddRing(Ring ring)
    {
        // SortingZValue must be set before the call. The search runs from the far end: with depths
        // 3, 5 and 9, a ring at 6 goes to place 2, and if the maximum is 3, the one at 9 drops
        // out.
        int place = m_ringSequence.Count;
        while (place > 0 && m_ringSequence[place - 1].SortingZValue > ring.SortingZValue)
        {
            place--;
        }
        if (place < MaximumRingsToRender)
        {
            m_ringSequence.Insert(place, ring);
        }
        if (m_ringSequence.Count > MaximumRingsToRender)
        {
            m_ringSequence.RemoveAt(MaximumRingsToRender);
        }
    }

    protected override void Awake()
    {
        MaximumRingsToRender = SupportedFeatures.GetMaximumRenderedRings();
        m_model = SceneRenderer.Current is null ? null : Resources.Load<Model>("ring");
        // Builds the renderers ahead, so that none has to be made during the race. Without a scene
        // renderer there is no model, and nothing is built.
        for (int i = 0; i < MaximumRingsToRender && m_model is not null; i++)
        {
            Shown(i).SceneObject.SetActive(false);
        }
    }

    protected override void LateUpdate()
    {
        int used = 0;
        if (m_model is not null)
        {
            Settings settings = Settings.Instance;
            foreach (Ring ring in m_ringSequence)
            {
                if (ring.Scale > 0)
                {
                    MeshRenderer shown = Shown(used++);
                    shown.GroundHeight = ring.Position.Y - AboveRoad;
                    Transform place = shown.Transform;
                    // Taken from the clock and not added up, so rings of one type stay in step
                    // whenever they appear: at 360 degrees a second, 10.25 seconds give 90
                    // degrees.
                    float turned = (float)(Time.Now * settings.AnimationSpeed(ring.RingType) % 360);
                    // The turn is applied first and the ring's own rotation after it, so a tilted
                    // ring spins about its own axis.
                    place.SetPositionAndRotation(ring.Position, ring.Rotation * Maths.AngleAxis(turned, Vector3.UnitY));
                    place.LocalScale = new Vector3(ring.Scale * settings.Scale(ring.RingType));
                }
            }
        }
        for (int i = used; i < m_shown.Count; i++)
        {
            m_shown[i].SceneObject.SetActive(false);
        }
        // Needed without a model too, or the list would keep rings of past frames.
        m_ringSequence.Clear();
    }

    private MeshRenderer Shown(int i)
    {
        // The pool grows by one at its end, so i may be at most the count; callers go up from 0
        // without gaps.
        if (i == m_shown.Count)
        {
            MeshRenderer made = new SceneObject("ring", Transform) { Layer = Layers.Find("Powerup") }.AddComponent<MeshRenderer>();
            (made.Mesh, made.FarMeshes) = (m_model!.Mesh(1), [(20, m_model.Mesh(2)), (50, m_model.Mesh(3))]);
            (made.CullDistance, made.ShadowMesh) = (Settings.Instance.RingCullDistance, m_model.Mesh(3));
            Glow light = new SceneObject("light", made.Transform).AddComponent<Glow>();
            light.Transform.LocalPosition = new Vector3(0, 0.03f - AboveRoad, 0);
            (light.Colour, light.Radius, light.Strength, light.Flat) = (s_light, 0.9f, 0.5f, true);
            m_shown.Add(made);
        }
        m_shown[i].SceneObject.SetActive(true);
        return m_shown[i];
    }
}
