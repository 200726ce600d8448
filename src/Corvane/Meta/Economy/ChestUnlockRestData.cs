using Corvane.Backend.Requests;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>A chest whose clock the player has started and the server has not.</summary>
public sealed class ChestUnlockRestData(ChestOrigin origin) : RESTPrediction.PredicitionData
{
    /// <summary>Its place.</summary>
    public ChestOrigin Origin => origin;
}
