namespace Corvane.Platform;

/// <summary>What the desktop is to say, and when by the device's own clock, in UTC.</summary>
public sealed record PlannedNotice(DateTime Time, string Text);
