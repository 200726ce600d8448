/*
 * Applies a second set of rect settings on top of those for the orientation when the evaluator
 * reports a notch. The inherited pass runs first, then the list for the device's exact orientation
 * goes through the same Apply. While enabled, it also evaluates again whenever the safe area
 * changes.
 */
using Corvane.Platform;

namespace Corvane.Ui.Kit;

/// <summary>The same with further settings for screens of which a notch takes a part, depending on the side where it is.</summary>
public sealed class OrientationAndFeatureSpecificRectTransformModifications : OrientationSpecificRectTransformModifications
{
    private readonly OrientationSpecificRectSettings[] m_portraitNotchSettings = [];
    private readonly OrientationSpecificRectSettings[] m_landscapeLeftNotchSettings = [];
    private readonly OrientationSpecificRectSettings[] m_landscapeRightNotchSettings = [];

    /// <summary>
    /// Shared by all instances. Replacing it moves nothing by itself; the answer counts from the
    /// next evaluation.
    /// </summary>
    private static Func<bool> IsNotchEnabled { get; set; } = ScreenManager.ScreenHasSafeArea;

    /// <summary>Decides from now on whether the screen has a notch.</summary>
    public static void SetNotchEvaluator(Func<bool> evaluator) => IsNotchEnabled = evaluator;

    protected override void Evaluate(ScreenManager screen)
    {
        // Has to come first: where both lists name the same setting, the notch value must be
        // written last to win.
        base.Evaluate(screen);
        if (IsNotchEnabled())
        {
            // Anything but the two landscape sides, upside down included, takes the portrait list.
            Apply(screen.DeviceOrientation switch
            {
                ScreenOrientation.LandscapeLeft => m_landscapeLeftNotchSettings,
                ScreenOrientation.LandscapeRight => m_landscapeRightNotchSettings,
                _ => m_portraitNotchSettings,
            });
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnSafeAreaChange += ReactToSafeArea;
        }
    }

    protected override void OnDisable()
    {
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnSafeAreaChange -= ReactToSafeArea;
        }
        base.OnDisable();
    }

    private void ReactToSafeArea(bool isAnythingCovered) => Evaluate();
}
