namespace Corvane.Race.Ai;

/// <summary>How several conditions make one answer.</summary>
public enum LogicOperation { And, Or }
