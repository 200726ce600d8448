namespace Engine;

/// <summary>Which way a navigation event goes.</summary>
public enum MoveDirection { None, Left, Up, Right, Down }
