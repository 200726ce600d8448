using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How the turntable has to stand so that a part of a kart is seen best.</summary>
public sealed class CarPartPodiumRotations : DataAsset
{
    /// <summary>Degrees about the vertical for each place.</summary>
    public PartTypeRotation[] PartTypeRotations { get; set; } = [];

    /// <summary>The same for single parts, before their place.</summary>
    public PartRotation[] PartRotationOverrides { get; set; } = [];

    public Quaternion GetRotationForPart(CarPartDefinition part) => Maths.AngleAxis(
        Array.Find(PartRotationOverrides, one => one.Part == part.CarPart)?.Angle ?? Array.Find(PartTypeRotations, one => one.Type == part.CarPartType)?.Angle ?? 0, Vector3.UnitY);

    public sealed class PartTypeRotation
    {
        public CarPartType Type { get; set; }

        public float Angle { get; set; }
    }

    public sealed class PartRotation
    {
        public CarPart Part { get; set; }

        public float Angle { get; set; }
    }
}
