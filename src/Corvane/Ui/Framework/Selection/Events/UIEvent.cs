namespace Corvane.Ui.Framework;

/// <summary>The name of a message that controls publish and others wait for, without either knowing the other.</summary>
public sealed class UIEvent : DataAsset;
