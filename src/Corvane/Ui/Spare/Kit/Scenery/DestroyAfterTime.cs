namespace Corvane.Ui.Kit;

/// <summary>Takes its object out of the scene after a while.</summary>
public sealed class DestroyAfterTime : Component
{
    private readonly float m_delayBeforeDestroy = 5;
    private float m_age;

    protected override void Update()
    {
        m_age += Time.Delta;
        if (m_age >= m_delayBeforeDestroy)
        {
            Destroy(SceneObject);
        }
    }
}
