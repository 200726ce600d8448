namespace Corvane.Race.Presentation;

/// <summary>Shows a model in its parts, so that clips can move them by their names. From afar it is one piece.</summary>
public sealed class ModelParts : Component
{
    private const int NearGrade = 1;
    private const int FarGrade = 3;

    private readonly string m_model = "";
    private readonly float m_farFrom = 60;
    private readonly float m_cullDistance = 300;
    private MeshRenderer? m_whole;

    protected override void Awake()
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        Model model = Engine.Resources.Load<Model>(m_model) ?? throw new InvalidDataException($"There is no model '{m_model}'");
        List<Transform> places = [];
        foreach (ModelNode node in model.Data(NearGrade).Nodes)
        {
            places.Add(MakePart(node, node.Parent < 0 ? Transform : places[node.Parent]));
        }
        m_whole = SceneObject.AddComponent<MeshRenderer>();
        (m_whole.FarMeshes, m_whole.ShadowMesh, m_whole.CullDistance) = ([(m_farFrom, model.Mesh(FarGrade))], model.Mesh(FarGrade), m_cullDistance);
    }

    protected override void LateUpdate()
    {
        if (m_whole != null)
        {
            m_whole.GroundHeight = Transform.Position.Y;
        }
    }

    private Transform MakePart(ModelNode node, Transform parent)
    {
        var part = new SceneObject(node.Name, parent) { Layer = SceneObject.Layer };
        (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale) = (node.Position, node.Rotation, node.Scale);
        if (node.Triangles.Count > 0)
        {
            MeshRenderer renderer = part.AddComponent<MeshRenderer>();
            (renderer.Mesh, renderer.CullDistance) = (new Mesh([.. node.Vertices], [.. node.Triangles]), m_farFrom);
        }
        return part.Transform;
    }
}
