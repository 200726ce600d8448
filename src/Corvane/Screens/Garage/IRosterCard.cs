using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>A card of something that the player can take along, such as a driver.</summary>
public interface IRosterCard<T>
{
    /// <summary>What the card shows.</summary>
    T Item { get; }

    QXButton Button { get; }

    /// <summary>Marks the card as one of those that were chosen.</summary>
    void SetSelected(bool selected);
}
