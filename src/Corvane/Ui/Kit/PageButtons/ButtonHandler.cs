using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Does something when the button on its object is pressed, or the switch on it is turned on.</summary>
public abstract class ButtonHandler : Component
{
    private QXSelectable? m_button;

    /// <summary>Whether the button can be pressed.</summary>
    public bool Interactible
    {
        get => m_button.OrNull()?.IsInteractable == true;
        set => m_button!.Interactable = value;
    }

    public void Invoke() => OnClick();

    protected abstract void OnClick();

    protected override void Awake()
    {
        m_button = GetComponent<QXSelectable>();
        if (m_button is QXButton button)
        {
            button.OnClick.AddListener(OnClick);
        }
        else if (m_button is QXToggleButton toggle)
        {
            toggle.OnValueChanged.AddListener(OnToggle);
        }
    }

    protected override void OnDestroy()
    {
        if (m_button is QXButton button)
        {
            button.OnClick.RemoveListener(OnClick);
        }
        else if (m_button is QXToggleButton toggle)
        {
            toggle.OnValueChanged.RemoveListener(OnToggle);
        }
    }

    private void OnToggle(bool isOn)
    {
        if (isOn)
        {
            OnClick();
        }
    }
}
