using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>The other half: records for the values of snapshots, and for what the race server tells of each racer.</summary>
public sealed partial class RaceDataDefinition
{
    /// <summary>A range and the number of steps in it.</summary>
    public readonly record struct QuantiseData(int Min, int Max, int Precision)
    {
        public int Quantise(float value)
        {
            float steps = (Math.Clamp(value, Min, Max) - Min) * Precision / (Max - Min);
            return float.IsFinite(steps) ? (int)steps : int.MinValue;
        }

        public float Dequantise(int steps) => ((float)(Max - Min) * Math.Clamp(steps, 0, Precision) / Precision) + Min;
    }

    public readonly record struct QuantiseSettings(
        QuantiseData Steering, QuantiseData Rotation, QuantiseData SplineDistance, QuantiseData RibbonOffset, QuantiseData Speed);

    /// <summary>The levels of a racer's three cards.</summary>
    public sealed record CharacterUpgradeLevels(int Speed, int Power, int Technique);

    /// <summary>The power-ups that a racer brought, with their levels.</summary>
    public sealed class CharacterPowerups
    {
        public CharacterPowerups(PlayerPowerup?[]? powerups)
        {
            foreach (PlayerPowerup powerup in powerups?.OfType<PlayerPowerup>() ?? [])
            {
                Powerups[(PowerupServerMapping)powerup.Type] = powerup.Level;
            }
        }

        public Dictionary<PowerupServerMapping, int> Powerups { get; } = [];
    }

    /// <summary>The parts of a racer's kart.</summary>
    public sealed class CarPartSelections
    {
        public CarPartSelections(CarPartTypePair?[]? parts)
        {
            foreach (CarPartTypePair part in parts?.OfType<CarPartTypePair>().Where(part => part.CarPart != 0) ?? [])
            {
                Parts[part.CarPartType] = part.CarPart;
            }
        }

        public Dictionary<CarPartType, CarPart> Parts { get; } = [];
    }

    /// <summary>A racer's banner; nothing in it when the server told none.</summary>
    public sealed class ProfileLoadout(RaceServerAPI.ProfileLoadout? loadout)
    {
        public ProfileItem[]? Badges { get; } = loadout?.Badges;

        public ProfileBadgeTier[]? BadgeTiers { get; } = loadout?.BadgeTiers;

        public ProfileItem Title { get; } = loadout?.Title ?? 0;

        public ProfileItem Frame { get; } = loadout?.Frame ?? 0;

        public ProfileItem FrameColour { get; } = loadout?.FrameColour ?? 0;

        public ProfileItem Pattern { get; } = loadout?.Pattern ?? 0;

        public ProfileItem PatternColour { get; } = loadout?.PatternColour ?? 0;
    }
}
