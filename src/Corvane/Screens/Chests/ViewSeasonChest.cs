using Corvane.Data.Chests;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Chests;

/// <summary>The box of a season, closed or open, which can turn into the better one.</summary>
public sealed class ViewSeasonChest : ViewBase<ViewSeasonChestParameters>
{
    private ViewSeasonChestParameters? m_parameters;

    public Bindable<bool> IsOpen { get; } = new();

    public Bindable<Sprite?> ChestTopOpen { get; } = new();

    public Bindable<Sprite?> ChestTopOpenVariant { get; } = new();

    public Bindable<bool> ShowTopOpenVariant { get; } = new();

    public Bindable<Sprite?> ChestTopClosed { get; } = new();

    public Bindable<Sprite?> ChestTopClosedVariant { get; } = new();

    public Bindable<bool> ShowTopClosedVariant { get; } = new();

    public Bindable<Sprite?> ChestBottom { get; } = new();

    public Bindable<Sprite?> ChestBottomVariant { get; } = new();

    public Bindable<bool> ShowBottomVariant { get; } = new();

    public Bindable<int> HardCurrencyMin { get; } = new();

    public Bindable<int> HardCurrencyMax { get; } = new();

    /// <summary>How many power-ups of a high rarity are certain.</summary>
    public Bindable<int> GlimletsMin { get; } = new();

    public void ShowOpen(bool isOpen) => IsOpen.Value = isOpen;

    public void ShowUpgrade() => SetVisualBindables(m_parameters?.UpgradeChestDefinition);

    protected override void OnSetup(ViewSeasonChestParameters parameters)
    {
        m_parameters = parameters;
        IsOpen.Value = false;
        SetVisualBindables(parameters.CurrentChestDefinition);
    }

    private void SetVisualBindables(ChestTypeDefinition? chest)
    {
        if (chest is null)
        {
            return;
        }
        (ChestTopOpen.Value, ChestTopClosed.Value, ChestBottom.Value) = (chest.ChestTopOpen, chest.ChestTopClosed, chest.ChestBottom);
        (ChestTopOpenVariant.Value, ChestTopClosedVariant.Value, ChestBottomVariant.Value) = (chest.ChestTopOpenVariant, chest.ChestTopClosedVariant, chest.ChestBottomVariant);
        (ShowTopOpenVariant.Value, ShowTopClosedVariant.Value, ShowBottomVariant.Value) =
            (ChestTopOpenVariant.Value != null, ChestTopClosedVariant.Value != null, ChestBottomVariant.Value != null);
        (HardCurrencyMin.Value, HardCurrencyMax.Value, GlimletsMin.Value) = (chest.HardCurrencyAMinimum, chest.HardCurrencyAMaximum, chest.MinimumSuperRareGlimletCards);
    }
}
