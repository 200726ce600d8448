namespace Corvane.Ui.Framework;

/// <summary>Whether a cover opens by itself, or stays until somebody goes on.</summary>
public enum FullScreenTransitionType { Continuous, Held }
