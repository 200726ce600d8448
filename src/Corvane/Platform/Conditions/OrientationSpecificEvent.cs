namespace Corvane.Platform;

/// <summary>Calls what its scene names when the screen is held in a certain way, also after it was turned.</summary>
public sealed class OrientationSpecificEvent : OrientationSpecific
{
    private readonly UIOrientation m_requiredOrientation = UIOrientation.Portrait;
    private readonly EngineEvent m_event = new();

    protected override void Evaluate(ScreenManager screen)
    {
        if (screen.Orientation == m_requiredOrientation)
        {
            m_event.Invoke();
        }
    }
}
