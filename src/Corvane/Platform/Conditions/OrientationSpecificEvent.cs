namespace Corvane.Platform;

/// <summary>Calls what its scene names when the screen is held in a certain way, also after it was turned.</summary>
public sealed class OrientationSpecificEvent : Component
{
    private readonly UIOrientation m_requiredOrientation = UIOrientation.Portrait;
    private readonly EngineEvent m_event = new();

    public void Evaluate()
    {
        if (ScreenManager.Instance.OrNull()?.Orientation == m_requiredOrientation)
        {
            m_event.Invoke();
        }
    }

    protected override void OnEnable()
    {
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnOrientationChange += Evaluate;
        }
        Evaluate();
    }

    protected override void OnDisable()
    {
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnOrientationChange -= Evaluate;
        }
    }
}
