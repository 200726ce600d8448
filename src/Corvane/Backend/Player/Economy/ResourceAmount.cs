using System.Globalization;

namespace Corvane.Backend.Player;

/// <summary>An amount of a resource as a cost or a reward, with the text that shows it.</summary>
public sealed class ResourceAmount
{
    public ResourceAmount(Tarvo.Enums.Resources type, int amount) => (Type, Amount, AmountString) = (type, amount, amount.ToString("n0", CultureInfo.CurrentCulture));

    /// <summary>A price in real money, of which only the text is known.</summary>
    public ResourceAmount(Tarvo.Enums.Resources type, string amountString) => (Type, AmountString) = (type, amountString);

    public Tarvo.Enums.Resources Type { get; }

    public int Amount { get; }

    public string AmountString { get; }
}
