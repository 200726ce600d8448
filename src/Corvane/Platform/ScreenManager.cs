namespace Corvane.Platform;

/// <summary>Knows how the screen is held. A window counts as landscape whatever its shape.</summary>
public sealed class ScreenManager : ComponentSingleton<ScreenManager>
{
    /// <summary>Comes when the screen was turned.</summary>
    public FastAction? OnOrientationChange { get; set; }

    /// <summary>Comes when other parts of the screen are covered than before, and says whether any are.</summary>
    public FastAction<bool>? OnSafeAreaChange { get; set; }

    /// <summary>For which way of holding the screen pages are laid out.</summary>
    public UIOrientation Orientation => IsAcross ? UIOrientation.Landscape : UIOrientation.Portrait;

    /// <summary>Which edge of the screen is up.</summary>
    public ScreenOrientation DeviceOrientation
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                FastAction.Invoke(OnOrientationChange);
            }
        }
    } = Screen.Orientation;

    private bool IsAcross => DeviceOrientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;

    /// <summary>Whether something covers an edge of the screen.</summary>
    public static bool ScreenHasSafeArea() => QXEngineCore.DoesThisDeviceHaveASafeArea();

    protected override void Awake()
    {
        base.Awake();
        Screen.SafeAreaChanged += TellSafeArea;
    }

    protected override void OnDestroy()
    {
        Screen.SafeAreaChanged -= TellSafeArea;
        base.OnDestroy();
    }

    private void TellSafeArea() => FastAction<bool>.Invoke(OnSafeAreaChange, ScreenHasSafeArea());
}
