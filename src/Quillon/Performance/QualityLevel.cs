namespace Quillon;

/// <summary>How much of something a device can bear.</summary>
public enum QualityLevel { VeryLow = -200, Low = -100, Medium = 0, High = 100, VeryHigh = 200 }
