using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>How something that happens in a race feels.</summary>
public sealed class VibrationEventData
{
    public VibrationEvent VibrationEvent { get; set; }

    /// <summary>What is felt, one after another.</summary>
    public Vibrations[] VibrationEvents { get; set; } = [];

    public sealed class Vibrations
    {
        /// <summary>Seconds before each time.</summary>
        public float Delay { get; set; }

        public VibrationType VibrationType { get; set; }

        /// <summary>How many times more it is felt.</summary>
        public int Repeat { get; set; }
    }
}
