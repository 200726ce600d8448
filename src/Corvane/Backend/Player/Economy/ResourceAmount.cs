using System.Globalization;
using Corvane.Localisation;
using Tarvo.Enums;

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

    /// <summary>The amount with its unit, as a sentence needs it: "50 coins", "1 prism".</summary>
    public string Label
    {
        get
        {
            Strings one = StringTable.GetStringID($"AMOUNT_{Type}_ONE");
            return Amount == 1 && StringTable.StringExists(one) ? StringTable.GetString(one) : StringTable.GetString($"AMOUNT_{Type}", AmountString);
        }
    }
}
