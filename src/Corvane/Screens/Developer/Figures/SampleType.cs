namespace Corvane.Screens.Developer;

/// <summary>Which of a figure's last values is told.</summary>
public enum SampleType { Last, Average, Min, Max }
