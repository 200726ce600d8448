using System.Globalization;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Settings;

/// <summary>Shows what somebody who helps would ask for, and copies it.</summary>
public sealed class HelpDialog : GuiPageContent
{
    private FileInfo? m_fault;

    public Bindable<string> Account { get; } = new("");

    public Bindable<string> Device { get; } = new("");

    public Bindable<string> Model { get; } = new("");

    public Bindable<string> Version { get; } = new("");

    /// <summary>The game has written down why it ended once.</summary>
    public Bindable<bool> HasFault { get; } = new();

    public Bindable<string> FaultTime { get; } = new("");

    public Bindable<string> FaultPath { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        string[] details = [.. EmailCustomerSupport.Details.Select(one => one.Value)];
        (Account.Value, Device.Value, Model.Value, Version.Value) = (details[0], details[1], details[2], details[3]);
        m_fault = FindFault();
        HasFault.Value = m_fault is not null;
        if (m_fault is not null)
        {
            FaultTime.Value = m_fault.LastWriteTime.ToString("f", CultureInfo.CurrentCulture);
            string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
            FaultPath.Value = home.Length > 1 && m_fault.FullName.StartsWith(home, StringComparison.Ordinal) ? "~" + m_fault.FullName[home.Length..] : m_fault.FullName;
        }
    }

    public void Action_CopyLines() => Copy(EmailCustomerSupport.Lines);

    public void Action_CopyFault() => Copy(m_fault?.FullName ?? "");

    private static FileInfo? FindFault()
    {
        var folder = new DirectoryInfo(Path.Combine(Paths.Writable, "crash"));
        try
        {
            return folder.Exists ? folder.EnumerateFiles("*.txt").MaxBy(file => file.LastWriteTimeUtc) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static void Copy(string text)
    {
        QXNativeShare share = ProcessManager.GetSystem<QXNativeShare>()!;
        share.SetText(text);
        share.Share(clearData: true);
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("FEEDBACK_COPIED"), pushMessageToFront: true);
    }
}
