namespace Engine;

/// <summary>How serious a line of the log is; the lower ones are the more serious. Exceptions always count.</summary>
public enum EngineLogType { Error, Assert, Warning, Log, Exception }
