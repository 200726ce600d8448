namespace Engine;

/// <summary>Draws a mesh that changes its form: towards its blend shapes, and with bones.</summary>
public sealed class SkinnedMeshRenderer : MeshRenderer
{
    private Mesh? m_formed;
    private Mesh? m_formedOf;
    private float[] m_weights = [];
    private Matrix4x4[] m_poses = [];
    private bool m_isDirty;

    /// <summary>The bones, in the order of the mesh's skin.</summary>
    public Transform[] Bones { get; set; } = [];

    /// <summary>How far the mesh has gone towards one of its blend shapes, in percent.</summary>
    public float GetBlendShapeWeight(int shape) => shape < m_weights.Length ? m_weights[shape] : 0;

    public void SetBlendShapeWeight(int shape, float percent)
    {
        if (shape >= m_weights.Length)
        {
            Array.Resize(ref m_weights, shape + 1);
        }
        m_isDirty |= m_weights[shape] != percent;
        m_weights[shape] = percent;
    }

    internal override Mesh? MeshAt(float distance)
    {
        if (base.MeshAt(distance) is not { } mesh || (mesh.Skin is null && mesh.BlendShapes.Count == 0))
        {
            return base.MeshAt(distance);
        }
        bool isNew = !ReferenceEquals(mesh, m_formedOf);
        if (isNew)
        {
            DestroyImmediate(m_formed);
            (m_formed, m_formedOf) = (new Mesh([.. mesh.Vertices], mesh.Triangles), mesh);
        }
        if (isNew || m_isDirty || mesh.Skin is not null)
        {
            Form(mesh, m_formed!.Vertices);
            m_formed.SetChanged();
            m_isDirty = false;
        }
        return m_formed;
    }

    protected internal override void OnDestroy() => DestroyImmediate(m_formed);

    private void Form(Mesh mesh, MeshVertex[] vertices)
    {
        mesh.Vertices.CopyTo(vertices, 0);
        for (int i = 0; i < mesh.BlendShapes.Count; i++)
        {
            float share = GetBlendShapeWeight(i) / 100;
            if (share != 0)
            {
                Blend(vertices, mesh.BlendShapes[i], share);
            }
        }
        if (mesh.Skin is { } skin)
        {
            FollowBones(vertices, skin);
        }
    }

    private static void Blend(MeshVertex[] vertices, BlendShape shape, float share)
    {
        for (int i = 0; i < vertices.Length; i++)
        {
            vertices[i].Position += shape.Moves[i] * share;
            vertices[i].Normal += shape.Turns[i] * share;
        }
    }

    private void FollowBones(MeshVertex[] vertices, Skin skin)
    {
        if (!Matrix4x4.Invert(Transform.LocalToWorld, out Matrix4x4 toLocal))
        {
            return;
        }
        Array.Resize(ref m_poses, skin.BindPoses.Length);
        for (int i = 0; i < m_poses.Length; i++)
        {
            m_poses[i] = i < Bones.Length && IsAlive(Bones[i]) ? skin.BindPoses[i] * Bones[i].LocalToWorld * toLocal : Matrix4x4.Identity;
        }
        for (int i = 0; i < vertices.Length; i++)
        {
            BoneWeights w = skin.Weights[i];
            Matrix4x4 pose = (m_poses[w.Bone0] * w.Share0) + (m_poses[w.Bone1] * w.Share1) + (m_poses[w.Bone2] * w.Share2) + (m_poses[w.Bone3] * w.Share3);
            vertices[i].Position = Vector3.Transform(vertices[i].Position, pose);
            vertices[i].Normal = Maths.Normalise(Vector3.TransformNormal(vertices[i].Normal, pose));
        }
    }
}
