using System.Globalization;
using Corvane.Backend.Player;

namespace Corvane.Screens.Rewards;

/// <summary>Shows what the player has of something, counting up by what has just come.</summary>
public sealed class ResourceWithDeltaView : ResourceView
{
    private int m_delta;

    /// <summary>What came, with its sign.</summary>
    public Bindable<string> DeltaString { get; } = new("");

    /// <param name="amount">What the player has now.</param>
    /// <param name="delta">How much of it came last.</param>
    public void SetUp(ResourceAmount amount, int delta)
    {
        SetUp(amount);
        m_delta = delta;
        ShowCount(0);
    }

    /// <summary>Shows a moment of the count from what there was, at 0, to what there is, at 1.</summary>
    public void ShowCount(float share)
    {
        int counted = (int)(m_delta * share);
        DeltaString.Value = counted.ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);
        ResourceAmountString.Value = Math.Max(0, ResourceAmount!.Amount - m_delta + counted).ToString("n0", CultureInfo.CurrentCulture);
    }
}
