namespace Corvane.Platform;

/// <summary>How a question to the platform's account ended.</summary>
public enum DeviceAccountError { UnhandledError, None, ExternalLoginRequired, ExternalLogoutRequired, LoginInProgress, LogoutInProgress, UnSupportedDeviceAccountType, FailedToAuthenticate }
