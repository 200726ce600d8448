using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The same for drivers: horns, hats and wings need more room than others.</summary>
public sealed class CharacterOffsets : TransformOffsets<Characters>
{
    public CharacterOffset[] Offsets { get; set; } = [];

    public override void ApplyOffset(Characters identifier, RectTransform rectangle)
    {
        if (Array.Find(Offsets, one => one.Character == identifier) is { } offset)
        {
            rectangle.AnchoredPosition += offset.PositionOffset;
            rectangle.LocalRotation *= Maths.AngleAxis(offset.Rotation, Vector3.UnitZ);
            rectangle.LocalScale *= new Vector3(offset.Scalar, 1);
        }
    }

    public sealed class CharacterOffset
    {
        public Characters Character { get; set; }

        public Vector2 PositionOffset { get; set; }

        /// <summary>Degrees.</summary>
        public float Rotation { get; set; }

        public Vector2 Scalar { get; set; } = Vector2.One;
    }
}
