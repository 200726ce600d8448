using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>Shows an amount of something that players collect: as a price, a reward, or what they have.</summary>
public class ResourceView : Component
{
    private readonly bool m_showFreeIfZero;
    private readonly Strings m_format;

    public Bindable<string> ResourceName { get; } = new("");

    public Bindable<Sprite?> ResourceIcon { get; } = new();

    /// <summary>There is a picture to show: not when the amount reads "free".</summary>
    public Bindable<bool> HasResourceIcon { get; } = new();

    public Bindable<string> ResourceAmountString { get; } = new("");

    /// <summary>The player has that much at the moment of the set-up.</summary>
    public Bindable<bool> CanAfford { get; } = new();

    /// <summary>What is shown, or null.</summary>
    public ResourceAmount? ResourceAmount { get; private set; }

    /// <summary>Shows an amount, or nothing.</summary>
    public virtual void SetUp(ResourceAmount? amount)
    {
        ResourceAmount = amount;
        ResourceDefinition? definition = ResourceDefinition.Get(amount?.Type ?? 0);
        bool isFree = m_showFreeIfZero && amount?.Amount == 0;
        ResourceName.Value = definition?.Name ?? "";
        ResourceIcon.Value = definition?.ThumbImageSprite;
        HasResourceIcon.Value = !isFree && ResourceIcon.Value != null;
        ResourceAmountString.Value = isFree ? StringTable.GetString(Strings.LABEL_COST_FREE) : Format(amount?.AmountString ?? "");
        CanAfford.Value = ResourceManager.CanAfford(amount);
    }

    private string Format(string amount) => m_format is 0 or Strings.NONE ? amount : StringTable.GetString(m_format, amount);
}
