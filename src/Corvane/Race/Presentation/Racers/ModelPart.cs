namespace Corvane.Race.Presentation;

/// <summary>A part of a model that moves, and its place at rest.</summary>
public readonly record struct ModelPart(Transform Transform, Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public ModelPart(Transform part) : this(part, part.LocalPosition, part.LocalRotation, part.LocalScale) { }
}
