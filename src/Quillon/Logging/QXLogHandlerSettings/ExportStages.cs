namespace Quillon;

/// <summary>When the kept lines go to a file.</summary>
[Flags]
public enum ExportStages { None = 0, OnAppQuit = 2, OnAppPause = 4 }
