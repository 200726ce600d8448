/*
 * Passes reports from the game on to whoever subscribed, with a private event for each kind of
 * report. Error and exception lines of the log come in through OnHandleLog, and
 * LogOrThrowException may also call LogException. Handlers run at once on the caller's thread, in
 * the order they were added, and one that throws keeps the later ones from running. With no
 * handler a report is dropped, not stored, so subscribers must be there before the reports they
 * need. Two switches silence breadcrumbs and custom keys; errors, exceptions and tracking answers
 * have none.
 */
using System.Globalization;

namespace Quillon;

/// <summary>The handlers of those who write crash reports and analytics. Errors and exceptions reach them on the thread on which they happened.</summary>
public partial class QXEngineCore
{
    /// <summary>
    /// Covers ordinary and dev breadcrumbs together; while it is false, handlers stay subscribed
    /// but get nothing.
    /// </summary>
    private bool m_breadcrumbHandlersEnabled = true;
    /// <summary>
    /// Covers the four typed custom key events together.
    /// </summary>
    private bool m_customKeyHandlersEnabled = true;

    private event Action<string, string>? m_logErrorHandler;

    private event Action<string, string>? m_logExceptionHandler;

    private event Action<string>? m_breadcrumbHandler;

    private event Action<string>? m_devBreadcrumbHandler;

    private event Action<string, string>? m_customKeyStringHandler;

    private event Action<string, int>? m_customKeyIntHandler;

    private event Action<string, float>? m_customKeyFloatHandler;

    private event Action<string, bool>? m_customKeyBoolHandler;

    private event Action<int>? m_trackingAuthorisationHandler;

    /// <summary>Handlers of errors get the message and the stack trace.</summary>
    public void AddLogErrorHandler(Action<string, string> handler) => m_logErrorHandler += handler;

    /// <summary>
    /// Removal needs an equal delegate, the same method on the same object; a handler added twice
    /// is called twice and loses one entry per removal.
    /// </summary>
    public void RemoveLogErrorHandler(Action<string, string> handler) => m_logErrorHandler -= handler;

    /// <summary>
    /// The stack trace may be empty: LogOrThrowException passes "".
    /// </summary>
    public void AddLogExceptionHandler(Action<string, string> handler) => m_logExceptionHandler += handler;

    public void RemoveLogExceptionHandler(Action<string, string> handler) => m_logExceptionHandler -= handler;

    public void AddBreadcrumbHandler(Action<string> handler) => m_breadcrumbHandler += handler;

    public void RemoveBreadcrumbHandler(Action<string> handler) => m_breadcrumbHandler -= handler;

    public void AddDevBreadcrumbHandler(Action<string> handler) => m_devBreadcrumbHandler += handler;

    public void RemoveDevBreadcrumbHandler(Action<string> handler) => m_devBreadcrumbHandler -= handler;

    /// <summary>Handlers of facts get the name and the value.</summary>
    public void AddCustomKeyStringHandler(Action<string, string> handler) => m_customKeyStringHandler += handler;

    public void RemoveCustomKeyStringHandler(Action<string, string> handler) => m_customKeyStringHandler -= handler;

    /// <summary>
    /// Types are not converted into each other: a key sent through CustomKeyInt reaches the int
    /// handlers and not the string ones.
    /// </summary>
    public void AddCustomKeyIntHandler(Action<string, int> handler) => m_customKeyIntHandler += handler;

    public void RemoveCustomKeyIntHandler(Action<string, int> handler) => m_customKeyIntHandler -= handler;

    public void AddCustomKeyFloatHandler(Action<string, float> handler) => m_customKeyFloatHandler += handler;

    public void RemoveCustomKeyFloatHandler(Action<string, float> handler) => m_customKeyFloatHandler -= handler;

    public void AddCustomKeyBoolHandler(Action<string, bool> handler) => m_customKeyBoolHandler += handler;

    public void RemoveCustomKeyBoolHandler(Action<string, bool> handler) => m_customKeyBoolHandler -= handler;

    /// <summary>
    /// Handlers get the number that Native_TrackingAuthorisationStatus reads from the answer: "3"
    /// arrives as 3, while text that is no number arrives as 0, the same as not decided.
    /// </summary>
    public void AddTrackingAuthorisationHandler(Action<int> handler) => m_trackingAuthorisationHandler += handler;

    public void RemoveTrackingAuthorisationHandler(Action<int> handler) => m_trackingAuthorisationHandler -= handler;

    /// <summary>
    /// The event is read once, so a handler removed on another thread meanwhile causes no null
    /// call, though it may still run one last time.
    /// </summary>
    public void LogError(string message, string stackTrace) => m_logErrorHandler?.Invoke(message, stackTrace);

    public void LogException(string message, string stackTrace) => m_logExceptionHandler?.Invoke(message, stackTrace);

    /// <summary>Leaves a step for later crash reports.</summary>
    public void Breadcrumb(string message) => (m_breadcrumbHandlersEnabled ? m_breadcrumbHandler : null)?.Invoke(message);

    /// <summary>
    /// When switched off, the choice yields null, and the conditional call is then skipped just as
    /// it is with no handlers.
    /// </summary>
    public void DevBreadcrumb(string message) => (m_breadcrumbHandlersEnabled ? m_devBreadcrumbHandler : null)?.Invoke(message);

    /// <summary>Keeps a fact for later crash reports.</summary>
    public void CustomKeyString(string key, string value) => (m_customKeyHandlersEnabled ? m_customKeyStringHandler : null)?.Invoke(key, value);

    public void CustomKeyInt(string key, int value) => (m_customKeyHandlersEnabled ? m_customKeyIntHandler : null)?.Invoke(key, value);

    public void CustomKeyFloat(string key, float value) => (m_customKeyHandlersEnabled ? m_customKeyFloatHandler : null)?.Invoke(key, value);

    public void CustomKeyBool(string key, bool value) => (m_customKeyHandlersEnabled ? m_customKeyBoolHandler : null)?.Invoke(key, value);

    public void ToggleBreadcrumbHandlers() => m_breadcrumbHandlersEnabled = !m_breadcrumbHandlersEnabled;

    /// <summary>
    /// Repeating this call with the same value changes nothing more, unlike the overload that flips
    /// the switch.
    /// </summary>
    public void ToggleBreadcrumbHandlers(bool enabled) => m_breadcrumbHandlersEnabled = enabled;

    public void ToggleCustomKeyHandler() => m_customKeyHandlersEnabled = !m_customKeyHandlersEnabled;

    public void ToggleCustomKeyHandler(bool enabled) => m_customKeyHandlersEnabled = enabled;

    /// <summary>The system's answer to <see cref="RequestTrackingAuthorisation"/>, a number in a text.</summary>
    public void Native_TrackingAuthorisationStatus(string response) =>
        m_trackingAuthorisationHandler?.Invoke(int.TryParse(response, CultureInfo.InvariantCulture, out int status) ? status : 0);
}
