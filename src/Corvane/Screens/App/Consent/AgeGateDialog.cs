using System.Globalization;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks for the player's age, from 1 to 99.</summary>
public sealed class AgeGateDialog : GuiPageContent
{
    private const int MostDigits = 2;

    private readonly QXButton m_confirm = null!;
    private string m_entry = "";
    private AgeGateParameters? m_parameters;

    public Bindable<string> FirstDigit { get; } = new();

    public Bindable<string> SecondDigit { get; } = new();

    public Bindable<bool> NumericButtonsEnabled { get; } = new();

    public Bindable<bool> ControlButtonsEnabled { get; } = new();

    /// <summary>Nobody waits for the answer, so that the player may keep it.</summary>
    public Bindable<bool> CanLeave { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_parameters = parameters as AgeGateParameters;
        CanLeave.Value = m_parameters is null;
        OnClearButtonPressed();
    }

    public void OnClearButtonPressed() => Enter("");

    public void OnNumericalButtonPressed(int digit)
    {
        if (m_entry.Length < MostDigits && (digit != 0 || m_entry.Length > 0))
        {
            Enter(m_entry + digit.ToString(CultureInfo.InvariantCulture));
            if (m_entry.Length == MostDigits)
            {
                Action_SetSelectedSceneObject(m_confirm);
            }
        }
    }

    public void OnConfirmPressed()
    {
        if (m_entry.Length == 0)
        {
            return;
        }
        int age = int.Parse(m_entry, CultureInfo.InvariantCulture);
        ParentPage.Close();
        if (m_parameters is { } asked)
        {
            asked.OnSetAge(age);
        }
        else
        {
            ProcessManager.GetSystemSafe<LegalPlugin>()?.ChangeAge(age);
        }
    }

    protected override void Update()
    {
        for (int digit = 0; digit <= 9; digit++)
        {
            // both rows of keys end with the zero
            int place = (digit + 9) % 10;
            if (Engine.Input.GetKeyDown(KeyCode.Digit1 + place) || Engine.Input.GetKeyDown(KeyCode.Keypad1 + place))
            {
                OnNumericalButtonPressed(digit);
            }
        }
        if (Engine.Input.GetKeyDown(KeyCode.Backspace))
        {
            OnClearButtonPressed();
        }
    }

    private void Enter(string entry)
    {
        m_entry = entry;
        FirstDigit.Value = entry.Length > 0 ? entry[..1] : "";
        SecondDigit.Value = entry.Length > 1 ? entry[1..] : "";
        NumericButtonsEnabled.Value = entry.Length < MostDigits;
        ControlButtonsEnabled.Value = entry.Length > 0;
    }
}
