namespace Corvane.Race.Presentation;

/// <summary>What a group is told when it plays; each part takes what is meant for it.</summary>
public interface IFXCoreParams;
