namespace Corvane.Race.Presentation;

/// <summary>Shows copies of one model, as many as are wanted in a frame.</summary>
internal sealed class SegmentViews(Transform parent, string model)
{
    private readonly List<MeshRenderer> m_segments = [];

    /// <summary>Places the copy of a number; its model is one metre long.</summary>
    public void Place(int index, Vector3 position, Quaternion rotation, Vector3 scale, float alpha = 1)
    {
        while (m_segments.Count <= index)
        {
            MeshRenderer made = new SceneObject("segment", parent).AddComponent<MeshRenderer>();
            made.Mesh = Resources.Load<Model>(model)?.Mesh(1);
            m_segments.Add(made);
        }
        MeshRenderer segment = m_segments[index];
        (segment.Enabled, segment.Alpha) = (true, alpha);
        segment.Transform.SetPositionAndRotation(position, rotation);
        segment.Transform.LocalScale = scale;
    }

    /// <summary>Hides the copies from a number on.</summary>
    public void HideFrom(int index)
    {
        for (; index < m_segments.Count; index++)
        {
            m_segments[index].Enabled = false;
        }
    }
}
