namespace Quillon;

/// <summary>Kinds of lines.</summary>
[Flags]
public enum SupportedLogTypes { None = 0, Log = 2, Warning = 4, Error = 8, Assert = 16, Exception = 32, All = 62 }
