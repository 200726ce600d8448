using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Something that makes a driver better or worse: the driver itself, its kart, its team.</summary>
public interface IStatModifier
{
    /// <summary>What it adds to the two figures of a kind of card.</summary>
    (int First, int Second) GetStatValues(GachaCardType type);
}
