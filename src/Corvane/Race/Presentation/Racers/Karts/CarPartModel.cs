using Corvane.Data;

namespace Corvane.Race.Presentation;

/// <summary>What is seen of a part of a kart; the racer's model moves and paints it with the rest.</summary>
public sealed class CarPartModel : Component
{
    private readonly string m_model = "";
    private readonly CarPartVisualConfigurer m_configurer = null!;

    /// <summary>The name of the model.</summary>
    public string Model => m_model;

    protected override void Awake()
    {
        if (SceneRenderer.Current is not null)
        {
            GetComponentInParent<RacerModel>()!.Add(m_model.Asset<Model>()!, Transform, m_configurer);
        }
    }
}
