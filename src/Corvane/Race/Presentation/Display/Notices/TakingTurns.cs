namespace Corvane.Race.Presentation;

/// <summary>Shows its children one after the other, each for a moment, over and over.</summary>
public sealed class TakingTurns : Component
{
    private readonly float m_secondsEach = 0.09f;

    protected override void Update()
    {
        int count = Transform.Children.Count, shown = (int)(Time.UnscaledNow / m_secondsEach) % Math.Max(count, 1);
        for (int i = 0; i < count; i++)
        {
            Transform.Children[i].SceneObject.SetActive(i == shown);
        }
    }
}
