using Corvane.Backend.Requests;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>A bundle that the player has bought and the server has not handed over yet.</summary>
public sealed class StoreBundlePurchase(StoreBundles bundle, int quantity) : RESTPrediction.PredicitionData
{
    public StoreBundles StoreBundleID => bundle;

    public int Quantity => quantity;
}
