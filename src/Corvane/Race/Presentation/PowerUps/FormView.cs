namespace Corvane.Race.Presentation;

/// <summary>Gives its renderer a model and, as a blend shape, another form of it: a second model made of the same solids in other sizes.</summary>
public sealed class FormView : Component
{
    private readonly string m_model = "";
    private readonly string m_form = "";
    private Mesh? m_mesh;

    protected override void Awake()
    {
        if (SceneRenderer.Current is null || GetComponent<SkinnedMeshRenderer>() is not { } renderer)
        {
            return;
        }
        Mesh mesh = Resources.Load<Model>(m_model)!.Mesh(0), form = Resources.Load<Model>(m_form)!.Mesh(0);
        renderer.Mesh = m_mesh = new Mesh(mesh.Vertices, mesh.Triangles) { BlendShapes = [BlendShape.Between(m_form, mesh.Vertices, form.Vertices)] };
    }

    protected override void OnDestroy() => DestroyImmediate(m_mesh);
}
