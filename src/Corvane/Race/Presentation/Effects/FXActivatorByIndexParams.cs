namespace Corvane.Race.Presentation;

/// <summary>Which of several looks an effect has.</summary>
public sealed record FXActivatorByIndexParams(int Index) : IFXCoreParams;
