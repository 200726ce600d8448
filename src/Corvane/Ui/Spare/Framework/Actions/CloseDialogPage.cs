namespace Corvane.Ui.Framework;

/// <summary>Closes a dialog when the scene says so: the one that this is in, or else the one on top, or all of them.</summary>
public sealed class CloseDialogPage : Component
{
    private readonly bool m_closeAllDialogs;

    public void ClosePage()
    {
        if (m_closeAllDialogs)
        {
            DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
        }
        else
        {
            (GetComponentInParent<DialogPage>(includeInactive: true).OrNull() ?? DialogSystem.Instance.CurrentPage).OrNull()?.Close();
        }
    }
}
