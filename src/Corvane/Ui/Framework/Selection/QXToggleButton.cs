using Corvane.Localisation;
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

    private readonly Text? m_label;
    private readonly Strings m_positiveButtonText;
    private readonly Strings m_negativeButtonText;

    /// <summary>Comes when the player has moved the switch.</summary>
    public EngineEvent<bool> OnValueChanged { get; } = new();

    /// <summary>Comes with it when the switch is on now, or off.</summary>
    public EngineEvent OnPositiveValue { get; } = new();

    public EngineEvent OnNegativeValue { get; } = new();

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
        Tell();
        return true;
    }

    /// <summary>Moves the switch as the player would; who only shows a value that has changed elsewhere sets <see cref="IsOn"/>, which tells nobody.</summary>
    public void Set(bool isOn)
    {
        if (isOn != IsOn)
        {
            IsOn = isOn;
            Tell();
        }
    }

    private void Tell()
    {
        OnValueChanged.Invoke(IsOn);
        (IsOn ? OnPositiveValue : OnNegativeValue).Invoke();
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
        if (m_label.OrNull() is { } label && (IsOn ? m_positiveButtonText : m_negativeButtonText) is not 0 and var text)
        {
            label.Content = StringTable.GetString(text);
        }
    }
}
