using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A switch that is on or off.</summary>
public class QXToggleButton : QXCurveAnimatedGraphic
{
    private readonly Image? m_toggleButtonFace;
    private readonly Sprite? m_positiveButtonSprite;
    private readonly Sprite? m_negativeButtonSprite;
    private readonly QXAudioTypes m_positiveAudioType = QXAudioTypes.Toggle;
    private readonly QXAudioTypes m_negativeAudioType = QXAudioTypes.Toggle;

    /// <summary>Comes when the player has moved the switch.</summary>
    public EngineEvent<bool> OnValueChanged { get; } = new();

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    public override bool Press()
    {
        if (!base.Press())
        {
            return false;
        }
        IsOn = !IsOn;
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(IsOn ? m_positiveAudioType : m_negativeAudioType);
        OnValueChanged.Invoke(IsOn);
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowState();
    }

    private void ShowState()
    {
        if (m_toggleButtonFace.OrNull() is { } face)
        {
            face.Sprite = IsOn ? m_positiveButtonSprite : m_negativeButtonSprite;
        }
    }
}
