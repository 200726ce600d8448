using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>One of several things for the same place.</summary>
/// <param name="identifier">The number of the thing among its kind, such as a kart part.</param>
public class ViewSlotParameters(int identifier) : ViewParameters
{
    public int Identifier => identifier;

    /// <summary>The player tries the thing on.</summary>
    public bool Assigned { get; init; }

    /// <summary>The thing is in use already.</summary>
    public bool Equipped { get; init; }

    /// <summary>Its place among the others, from 1 on, and how many there are.</summary>
    public int Index { get; init; }

    public int Total { get; init; }
}
