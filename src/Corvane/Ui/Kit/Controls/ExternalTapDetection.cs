using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Hears presses beside some elements, for instance to close a list that has been unfolded.</summary>
public sealed class ExternalTapDetection : Component
{
    private readonly RectTransform[] m_rectTransformsToCheck = [];
    private readonly OverlayPageIdentifier[] m_BlockingOverlays = [];
    private readonly EngineEvent m_onTouchDown = new();
    private readonly EngineEvent m_onTouchUp = new();
    private bool m_beganOutside;

    protected override void OnDisable() => m_beganOutside = false;

    protected override void Update()
    {
        if (Engine.Input.Touches is not [{ } touch, ..] || Array.Exists(m_BlockingOverlays, OverlaySystem.Instance.IsOpen))
        {
            return;
        }
        bool isOutside = !Array.Exists(m_rectTransformsToCheck, element => element.OrNull()?.ScreenRect.Contains(touch.Position) == true);
        if (touch.Phase == TouchPhase.Began)
        {
            m_beganOutside = isOutside;
            Tell(m_onTouchDown, isOutside);
        }
        else if (touch.Phase == TouchPhase.Ended)
        {
            Tell(m_onTouchUp, isOutside && m_beganOutside);
        }
    }

    private static void Tell(EngineEvent heard, bool isOutside)
    {
        if (isOutside)
        {
            heard.Invoke();
        }
    }
}
