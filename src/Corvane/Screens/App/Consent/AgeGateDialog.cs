using System.Globalization;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks for the player's age, from 1 to 99.</summary>
public sealed class AgeGateDialog : GuiPageContent
{
    private const int MostDigits = 2;

    private string m_entry = "";
    private AgeGateParameters? m_parameters;

    public Bindable<string> FirstDigit { get; } = new();

    public Bindable<string> SecondDigit { get; } = new();

    public Bindable<bool> NumericButtonsEnabled { get; } = new();

    public Bindable<bool> ControlButtonsEnabled { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_parameters = parameters as AgeGateParameters;
        OnClearButtonPressed();
    }

    public void OnClearButtonPressed() => Enter("");

    public void OnNumericalButtonPressed(int digit)
    {
        if (m_entry.Length < MostDigits && (digit != 0 || m_entry.Length > 0))
        {
            Enter(m_entry + digit.ToString(CultureInfo.InvariantCulture));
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

    private void Enter(string entry)
    {
        m_entry = entry;
        FirstDigit.Value = entry.Length > 0 ? entry[..1] : "";
        SecondDigit.Value = entry.Length > 1 ? entry[1..] : "";
        NumericButtonsEnabled.Value = entry.Length < MostDigits;
        ControlButtonsEnabled.Value = entry.Length > 0;
    }
}
