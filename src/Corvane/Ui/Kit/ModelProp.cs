namespace Corvane.Ui.Kit;

/// <summary>Shows the model that is called like its object.</summary>
public sealed class ModelProp : Component
{
    /// <summary>The height of the ground on which its shadow lies; below 0 it throws none.</summary>
    private readonly float m_groundHeight;

    protected override void Awake()
    {
        if (SceneRenderer.Current is not null)
        {
            MeshRenderer renderer = SceneObject.AddComponent<MeshRenderer>();
            Model model = Resources.Load<Model>(Name)!;
            renderer.Mesh = model.Mesh(0);
            (renderer.ShadowMesh, renderer.GroundHeight) = (m_groundHeight < 0 ? null : model.Mesh(3), m_groundHeight);
        }
    }
}
