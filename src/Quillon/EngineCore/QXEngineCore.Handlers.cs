using System.Globalization;

namespace Quillon;

/// <summary>The handlers of those who write crash reports and analytics. Errors and exceptions reach them on the thread on which they happened.</summary>
public partial class QXEngineCore
{
    private bool m_breadcrumbHandlersEnabled = true;
    private bool m_customKeyHandlersEnabled = true;

    private event Action<string, string>? LogErrorHandler;

    private event Action<string, string>? LogExceptionHandler;

    private event Action<string>? BreadcrumbHandler;

    private event Action<string>? DevBreadcrumbHandler;

    private event Action<string, string>? CustomKeyStringHandler;

    private event Action<string, int>? CustomKeyIntHandler;

    private event Action<string, float>? CustomKeyFloatHandler;

    private event Action<string, bool>? CustomKeyBoolHandler;

    private event Action<int>? TrackingAuthorisationHandler;

    /// <summary>Handlers of errors get the message and the stack trace.</summary>
    public void AddLogErrorHandler(Action<string, string> handler) => LogErrorHandler += handler;

    public void RemoveLogErrorHandler(Action<string, string> handler) => LogErrorHandler -= handler;

    public void AddLogExceptionHandler(Action<string, string> handler) => LogExceptionHandler += handler;

    public void RemoveLogExceptionHandler(Action<string, string> handler) => LogExceptionHandler -= handler;

    public void AddBreadcrumbHandler(Action<string> handler) => BreadcrumbHandler += handler;

    public void RemoveBreadcrumbHandler(Action<string> handler) => BreadcrumbHandler -= handler;

    public void AddDevBreadcrumbHandler(Action<string> handler) => DevBreadcrumbHandler += handler;

    public void RemoveDevBreadcrumbHandler(Action<string> handler) => DevBreadcrumbHandler -= handler;

    /// <summary>Handlers of facts get the name and the value.</summary>
    public void AddCustomKeyStringHandler(Action<string, string> handler) => CustomKeyStringHandler += handler;

    public void RemoveCustomKeyStringHandler(Action<string, string> handler) => CustomKeyStringHandler -= handler;

    public void AddCustomKeyIntHandler(Action<string, int> handler) => CustomKeyIntHandler += handler;

    public void RemoveCustomKeyIntHandler(Action<string, int> handler) => CustomKeyIntHandler -= handler;

    public void AddCustomKeyFloatHandler(Action<string, float> handler) => CustomKeyFloatHandler += handler;

    public void RemoveCustomKeyFloatHandler(Action<string, float> handler) => CustomKeyFloatHandler -= handler;

    public void AddCustomKeyBoolHandler(Action<string, bool> handler) => CustomKeyBoolHandler += handler;

    public void RemoveCustomKeyBoolHandler(Action<string, bool> handler) => CustomKeyBoolHandler -= handler;

    public void AddTrackingAuthorisationHandler(Action<int> handler) => TrackingAuthorisationHandler += handler;

    public void RemoveTrackingAuthorisationHandler(Action<int> handler) => TrackingAuthorisationHandler -= handler;

    public void LogError(string message, string stackTrace) => LogErrorHandler?.Invoke(message, stackTrace);

    public void LogException(string message, string stackTrace) => LogExceptionHandler?.Invoke(message, stackTrace);

    /// <summary>Leaves a step for later crash reports.</summary>
    public void Breadcrumb(string message) => (m_breadcrumbHandlersEnabled ? BreadcrumbHandler : null)?.Invoke(message);

    public void DevBreadcrumb(string message) => (m_breadcrumbHandlersEnabled ? DevBreadcrumbHandler : null)?.Invoke(message);

    /// <summary>Keeps a fact for later crash reports.</summary>
    public void CustomKeyString(string key, string value) => (m_customKeyHandlersEnabled ? CustomKeyStringHandler : null)?.Invoke(key, value);

    public void CustomKeyInt(string key, int value) => (m_customKeyHandlersEnabled ? CustomKeyIntHandler : null)?.Invoke(key, value);

    public void CustomKeyFloat(string key, float value) => (m_customKeyHandlersEnabled ? CustomKeyFloatHandler : null)?.Invoke(key, value);

    public void CustomKeyBool(string key, bool value) => (m_customKeyHandlersEnabled ? CustomKeyBoolHandler : null)?.Invoke(key, value);

    public void ToggleBreadcrumbHandlers() => m_breadcrumbHandlersEnabled = !m_breadcrumbHandlersEnabled;

    public void ToggleBreadcrumbHandlers(bool enabled) => m_breadcrumbHandlersEnabled = enabled;

    public void ToggleCustomKeyHandler() => m_customKeyHandlersEnabled = !m_customKeyHandlersEnabled;

    public void ToggleCustomKeyHandler(bool enabled) => m_customKeyHandlersEnabled = enabled;

    /// <summary>The system's answer to <see cref="RequestTrackingAuthorisation"/>, a number in a text.</summary>
    public void Native_TrackingAuthorisationStatus(string response) =>
        TrackingAuthorisationHandler?.Invoke(int.TryParse(response, CultureInfo.InvariantCulture, out int status) ? status : 0);
}
