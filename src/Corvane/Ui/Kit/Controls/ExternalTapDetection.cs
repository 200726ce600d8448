using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Hears presses beside some elements, for instance to close a list that has been unfolded.</summary>
public sealed class ExternalTapDetection : Component
{
    /// <summary>One press beside several things that are open closes one of them.</summary>
    private const double TapCooldown = 0.3;

    private static double s_heardDownAt = -TapCooldown;
    private static double s_heardUpAt = -TapCooldown;

    private readonly RectTransform[] m_rectTransformsToCheck = [];
    private readonly OverlayPageIdentifier[] m_BlockingOverlays = [];
    private readonly EngineEvent m_onTouchDown = new();
    private readonly EngineEvent m_onTouchUp = new();
    private bool m_beganOutside;

    private bool IsBlocked =>
        MenuSystem.Instance.IsTransitioning || DialogSystem.Instance.IsTransitioning || Array.Exists(m_BlockingOverlays, static page => OverlaySystem.Instance.IsOpen(page));

    /// <summary>What goes back counts as a press beside the elements, too.</summary>
    public void OnBack(float value) => Tell(m_onTouchDown, !IsBlocked, ref s_heardDownAt);

    public void OnBackUp(float value) => Tell(m_onTouchUp, !IsBlocked, ref s_heardUpAt);

    protected override void OnDisable() => m_beganOutside = false;

    protected override void Update()
    {
        if (Engine.Input.Touches is not [{ } touch, ..] || IsBlocked)
        {
            return;
        }
        bool isOutside = !Array.Exists(m_rectTransformsToCheck, element => element.OrNull()?.ScreenRect.Contains(touch.Position) == true);
        if (touch.Phase == TouchPhase.Began)
        {
            m_beganOutside = isOutside;
            Tell(m_onTouchDown, isOutside, ref s_heardDownAt);
        }
        else if (touch.Phase == TouchPhase.Ended)
        {
            Tell(m_onTouchUp, isOutside && m_beganOutside, ref s_heardUpAt);
        }
    }

    private static void Tell(EngineEvent heard, bool isOutside, ref double heardAt)
    {
        if (isOutside && Math.Abs(Time.UnscaledNow - heardAt) >= TapCooldown)
        {
            heardAt = Time.UnscaledNow;
            heard.Invoke();
        }
    }
}
