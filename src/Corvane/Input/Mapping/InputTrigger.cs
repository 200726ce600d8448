namespace Corvane.Input.Mapping;

/// <summary>The moment of an input that a listener asks for.</summary>
public enum InputTrigger { Held, Down, Up }
