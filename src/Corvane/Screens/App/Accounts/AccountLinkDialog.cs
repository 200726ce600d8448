/*
 * Leads through the linking of two devices as a small state machine, in which SetState keeps
 * m_state and the four step flags together, so that one flag is true at a time. One branch
 * requests a code, shows it and counts its time down in Update; the other takes a typed code and
 * submits it after a question. Messages and that question take the dialog's place, so the step and
 * the entry travel in AccountLinkDialogParameters and are put back by OnShow.
 */
using Corvane.Backend;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Brings the player's account to another device: one of them shows a code, and the other one takes it.</summary>
public sealed class AccountLinkDialog : GuiPageContent
{
    private readonly TextInput m_linkCodeInputField = null!;
    private readonly int m_linkCodeHumanReadableSections = 3;
    private AccountLinkState m_state;
    private DateTime m_linkCodeExpirationDate;
    /// <summary>
    /// The whole seconds last written to the label, so that Update makes a new text only when they
    /// change. A new code sets -1, which differs from the seconds of any code with time left and so
    /// forces the first text.
    /// </summary>
    private long m_shownSeconds;

    public Bindable<bool> IsDeviceSelect { get; } = new();

    public Bindable<bool> IsDeviceTypeSelect { get; } = new();

    public Bindable<bool> IsLinkCodeDisplay { get; } = new();

    public Bindable<bool> IsLinkCodeInput { get; } = new();

    /// <summary>In groups that are easy to read out.</summary>
    public Bindable<string> LinkCode { get; } = new();

    public Bindable<string> LinkCodeTimeRemaining { get; } = new();

    public Bindable<bool> IsLinkCodeSubmitEnabled { get; } = new();

    /// <summary>The server is not being asked anything.</summary>
    public Bindable<bool> IsAccountStateIdle { get; } = new();

    /// <summary>
    /// The typed code without the spaces that the grouping puts in; this form is counted, submitted
    /// and carried over.
    /// </summary>
    private string Entry => m_linkCodeInputField.Value.Replace(" ", "", StringComparison.Ordinal);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        var before = parameters as AccountLinkDialogParameters;
        m_linkCodeInputField.Value = before?.LinkCodeInput ?? "";
        // Called directly, so that the submit flag fits the restored entry whether or not setting
        // the value raises a change.
        OnLinkCodeInputValueChanged(m_linkCodeInputField.Value);
        SetState(before?.State ?? AccountLinkState.DeviceSelect);
    }

    /// <summary>Goes one step back, and from the first one out.</summary>
    public override void OnBack()
    {
        if (m_state == AccountLinkState.DeviceSelect)
        {
            base.OnBack();
        }
        else
        {
            // The code is reached from DeviceTypeSelect and goes back there; the other steps go
            // back to DeviceSelect.
            SetState(m_state == AccountLinkState.LinkCodeDisplay ? AccountLinkState.DeviceTypeSelect : AccountLinkState.DeviceSelect);
        }
    }

    public void OnMoveToDeviceTypeSelectPressed() => SetState(AccountLinkState.DeviceTypeSelect);

    public void OnMoveToSubmitLinkCodePressed() => SetState(AccountLinkState.LinkCodeInput);

    public void OnRequestLinkCodePressed()
    {
        int linked = AccountManager.Instance!.DeviceAccounts.Count;
        if (linked == 0)
        {
            ShowInformationPopup("TITLE_ACTION_UNAVAILABLE", "BODY_ACCOUNT_LINK_NOT_ENOUGH_ACCOUNTS_LINKED");
        }
        else if (linked + 1 == Enum.GetValues<DeviceAccountTypes>().Length)
        {
            // Refuses when the linked accounts are one fewer than the enum's members: with three
            // members, two linked accounts give 2 + 1 = 3 and are refused, while one gives 2 and a
            // code is requested.
            ShowInformationPopup("TITLE_ACTION_UNAVAILABLE", "BODY_ACCOUNT_LINK_ALL_DEVICE_ACCOUNTS_LINKED");
        }
        else
        {
            AccountManager.Instance.RequestLinkCode(OnLinkCode);
        }
    }

    /// <summary>Keeps what was typed in groups, and no longer than a code.</summary>
    public void OnLinkCodeInputValueChanged(string text)
    {
        // With a length of 9 in 3 sections, "ABCD" becomes "abc d" and is written back. Text that
        // is already grouped equals the result and is left alone, so a change raised by the
        // writing itself ends here. Submitting needs a full code, and a length of 0 keeps it
        // disabled.
        int length = GlobalSettingsManager.AccountLinkCodeLength;
        string entry = Entry, readable = GetHumanReadableLinkCode(entry[..Math.Min(entry.Length, length)]);
        IsLinkCodeSubmitEnabled.Value = length > 0 && entry.Length >= length;
        if (text != readable)
        {
            m_linkCodeInputField.Value = readable;
            m_linkCodeInputField.MoveCaretToEnd();
        }
    }

    /// <summary>The player who was here before is not seen again on this device, so that this is asked twice.</summary>
    public void OnRequestSubmitLinkCodePressed()
    {
        if (!IsLinkCodeSubmitEnabled)
        {
            return;
        }
        // Read now, since the callbacks run after this dialog has been replaced.
        string code = Entry;
        Dialogs.Replace((DialogPage)ParentPage, DialogPageIdentifier.general_information, new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("LABEL_ARE_YOU_SURE"),
            m_informationLabel = StringTable.GetString("BODY_ACCOUNT_LINK_CONFIRMATION"),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            m_negativeButtonLabel = StringTable.GetString("BUTTON_CANCEL"),
            m_closeButtonEnabled = false,
            m_confirmationCallback = () => Submit(code),
            m_declineCallback = () => Open(AccountLinkState.LinkCodeInput, code),
        });
    }

    protected override void Update()
    {
        // Set before the early return, so that it is kept up to date in every step and not only
        // while a code is shown.
        IsAccountStateIdle.Value = AccountManager.Instance is { Status: AccountManager.AccountManagerStatus.LoggedIn };
        if (m_state != AccountLinkState.LinkCodeDisplay)
        {
            return;
        }
        if (m_linkCodeExpirationDate > ServerTime.CurrentTime)
        {
            SetLinkCodeTimeRemaining();
        }
        else
        {
            SetState(AccountLinkState.DeviceTypeSelect);
        }
    }

    private static void Submit(string code)
    {
        // There are two ways to fail: a request that was not taken returns false and reopens the
        // entry at once, while a refused one comes through the callback and is explained first.
        // Both bring the typed code back. Success reloads the app.
        bool isAsked = AccountManager.Instance!.RequestSubmitLinkCode(code, isLinked =>
        {
            if (isLinked)
            {
                AppFlow.Instance!.ReloadApp();
            }
            else
            {
                Tell("TITLE_DIALOG_SERVER_ERROR", "BODY_ERROR_SERVER_ACCOUNT_LINK", () => Open(AccountLinkState.LinkCodeInput, code));
            }
        });
        if (!isAsked)
        {
            Open(AccountLinkState.LinkCodeInput, code);
        }
    }

    private static void Open(AccountLinkState state, string entry) => DialogSystem.Instance.ShowPage(DialogPageIdentifier.account_link, new AccountLinkDialogParameters(state, entry));

    private static void Tell(string title, string message, Action goOn) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(title),
        m_informationLabel = StringTable.GetString(message),
        m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
        m_closeButtonEnabled = false,
        m_confirmationCallback = goOn,
    });

    /// <summary>An answer that comes when the player has gone on is of no use.</summary>
    private void OnLinkCode(bool isIssued, string? code, DateTime end)
    {
        if (m_state != AccountLinkState.DeviceTypeSelect || !IsActiveAndEnabled)
        {
            return;
        }
        if (!isIssued || string.IsNullOrEmpty(code))
        {
            ShowInformationPopup("TITLE_DIALOG_SERVER_ERROR", "BODY_ERROR_SERVER_ACCOUNT_LINK");
            return;
        }
        (m_linkCodeExpirationDate, m_shownSeconds) = (end, -1);
        LinkCode.Value = GetHumanReadableLinkCode(code);
        // Written before the step changes, so that the new code does not appear with the time of
        // the last one.
        SetLinkCodeTimeRemaining();
        SetState(AccountLinkState.LinkCodeDisplay);
    }

    private void SetLinkCodeTimeRemaining()
    {
        TimeSpan left = m_linkCodeExpirationDate - ServerTime.CurrentTime;
        if (m_shownSeconds != (long)left.TotalSeconds)
        {
            m_shownSeconds = (long)left.TotalSeconds;
            LinkCodeTimeRemaining.Value = StringTable.GetString("LABEL_TIME_MINUTES_SECONDS", left.Minutes, left.Seconds);
        }
    }

    private string GetHumanReadableLinkCode(string code)
    {
        // A length of 9 in 3 sections gives groups of 3, "abc def ghi"; a length of 8 gives 8 / 3
        // = 2 and so four groups, "ab cd ef gh". At least 1 is needed, because Chunk throws on a
        // size of 0.
        int size = Math.Max(1, GlobalSettingsManager.AccountLinkCodeLength / m_linkCodeHumanReadableSections);
        return string.Join(' ', code.ToLowerInvariant().Chunk(size).Select(group => new string(group)));
    }

    /// <summary>Says something in the place of this dialog, which comes back afterwards.</summary>
    private void ShowInformationPopup(string title, string message)
    {
        (AccountLinkState state, string entry) = (m_state, Entry);
        ParentPage.Close();
        Tell(title, message, () => Open(state, entry));
    }

    private void SetState(AccountLinkState state)
    {
        m_state = state;
        IsDeviceSelect.Value = state == AccountLinkState.DeviceSelect;
        IsDeviceTypeSelect.Value = state == AccountLinkState.DeviceTypeSelect;
        IsLinkCodeDisplay.Value = state == AccountLinkState.LinkCodeDisplay;
        IsLinkCodeInput.Value = state == AccountLinkState.LinkCodeInput;
        // The selection follows the step only while the page is in its Showing state, and comes
        // last, when the flags are already those of the new step.
        if (FirstSelected is { } control && ParentPage.CurrentState == GuiPage.State.Showing)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(control);
        }
    }
}
