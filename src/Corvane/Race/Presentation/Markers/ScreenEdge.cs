namespace Corvane.Race.Presentation;

/// <summary>Beyond which edge of its bounds something lies.</summary>
public enum ScreenEdge { None, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight }
