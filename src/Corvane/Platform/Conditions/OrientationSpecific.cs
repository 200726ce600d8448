namespace Corvane.Platform;

/// <summary>Looks how the screen is held when it appears, and whenever that has changed.</summary>
public abstract class OrientationSpecific : Component
{
    public void Evaluate()
    {
        if (ScreenManager.Instance is { } screen)
        {
            Evaluate(screen);
        }
    }

    protected abstract void Evaluate(ScreenManager screen);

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
