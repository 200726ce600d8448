using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>From where drivers are looked at who need more room than others.</summary>
public sealed class CharacterCameraPositions : DataAsset
{
    public enum CameraIdentifier { Default, Tall, Close, ExtraLarge }

    public CameraPositionOverride[] CameraPositionOverrides { get; set; } = [];

    public CameraIdentifier GetCameraIdentifier(Characters character) => Array.Find(CameraPositionOverrides, one => one.Character == character)?.Camera ?? CameraIdentifier.Default;

    public sealed class CameraPositionOverride
    {
        public Characters Character { get; set; }

        public CameraIdentifier Camera { get; set; }
    }
}
