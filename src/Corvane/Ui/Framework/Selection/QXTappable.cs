namespace Corvane.Ui.Framework;

/// <summary>Hears short taps only: a press that lasts longer is meant for something else, such as moving what is touched.</summary>
public sealed class QXTappable : QXSelectable
{
    private readonly float m_tapTimeThreshold = 0.1f;
    private double m_tapStartTime = double.NegativeInfinity;

    public EngineEvent OnTap { get; } = new();

    public override void OnPointerDown(PointerEventData eventData) => m_tapStartTime = Time.UnscaledNow;

    public override void OnPointerUp(PointerEventData eventData)
    {
        if (Time.UnscaledNow - m_tapStartTime < m_tapTimeThreshold)
        {
            OnTap.Invoke();
        }
    }
}
