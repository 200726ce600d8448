using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>A card of something that the player can take along, such as a driver. Whoever shows cards hears what the player does with any of them.</summary>
/// <typeparam name="TCard">The card itself.</typeparam>
/// <typeparam name="T">What cards are of.</typeparam>
public interface IRosterCard<TCard, T>
{
    /// <summary>The player wants to look at a card.</summary>
    static abstract FastAction<TCard>? OnNavigated { get; set; }

    /// <summary>The player wants to do with a card what it is there for.</summary>
    static abstract FastAction<TCard>? OnChosen { get; set; }

    /// <summary>What the card shows.</summary>
    T Item { get; }

    QXButton Button { get; }

    /// <summary>The card is framed: it is on the stage, or its place is about to change.</summary>
    Bindable<bool> Selected { get; }
}
