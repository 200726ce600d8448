using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>Lets developers type the number of an account.</summary>
public sealed class DebugDialogDeviceAccount : GuiPageContent<DebugDialogDeviceAccountParameters>
{
    private readonly TextInput m_accountIdInput = null!;
    private DebugDialogDeviceAccountParameters m_parameters = null!;

    public Bindable<string> InputPlaceholder { get; } = new("");

    /// <summary>Nothing typed is the same as going back.</summary>
    public void OnSubmit()
    {
        string account = m_accountIdInput.Value.Trim();
        ParentPage.Close();
        if (account.Length > 0)
        {
            m_parameters.OnConfirm(account);
        }
    }

    protected override void OnShow(DebugDialogDeviceAccountParameters parameters)
    {
        m_parameters = parameters;
        (InputPlaceholder.Value, m_accountIdInput.Value) = (parameters.PlaceholderText, "");
    }
}
