namespace Engine;

/// <summary>What happens at the ends of a content that scrolls.</summary>
public enum MovementType { Unrestricted, Elastic, Clamped }
