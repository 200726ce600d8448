namespace Corvane.Race.Track.Rings;

/// <summary>Shows the rings nearest to the camera, all turning together.</summary>
[ExecutionOrder(50)]
public sealed class TrackRing3DRendering : Component
{
    private const int MaximumRingsToRender = 64;
    private const float RotationSpeed = 360;

    private readonly List<Ring> m_ringSequence = new(MaximumRingsToRender * 2);
    private readonly List<MeshRenderer> m_shown = [];
    private Model? m_model;
    private float m_rotation;

    /// <summary>Adds a ring to those of this frame, the nearest first.</summary>
    public void AddRing(Ring ring)
    {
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

    protected override void Awake() => m_model = SceneRenderer.Current is null ? null : Resources.Load<Model>("ring");

    protected override void LateUpdate()
    {
        m_rotation = (m_rotation + (RotationSpeed * Time.Delta)) % 360;
        int used = 0;
        if (m_model is not null)
        {
            Quaternion spin = Maths.AngleAxis(m_rotation, Vector3.UnitY);
            foreach (Ring ring in m_ringSequence)
            {
                if (ring.Scale > 0)
                {
                    Transform place = Shown(used++).Transform;
                    place.SetPositionAndRotation(ring.Position, ring.Rotation * spin);
                    place.LocalScale = new Vector3(ring.Scale);
                }
            }
        }
        for (int i = used; i < m_shown.Count; i++)
        {
            m_shown[i].Enabled = false;
        }
        m_ringSequence.Clear();
    }

    private MeshRenderer Shown(int i)
    {
        if (i == m_shown.Count)
        {
            MeshRenderer made = new SceneObject("ring", Transform).AddComponent<MeshRenderer>();
            (made.Mesh, made.FarMeshes) = (m_model!.Mesh(1), [(20, m_model.Mesh(2)), (50, m_model.Mesh(3))]);
            made.CullDistance = 160;
            m_shown.Add(made);
        }
        m_shown[i].Enabled = true;
        return m_shown[i];
    }
}
