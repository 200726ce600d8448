using Corvane.Localisation;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Chests;

/// <summary>Tells what is certain to be in a box.</summary>
public sealed class ChestInfoTooltipOverlay : TooltipOverlay
{
    private readonly ChestTypeDefinitionView m_chestView = null!;

    protected override void Describe(TooltipOverlayParameters parameters)
    {
        m_chestView.SetUp(((ChestInfoTooltipOverlayParameters)parameters).TypeOfChest, showOpenVisuals: false);
        ToolTipParameters bubble = parameters.Bubble;
        bubble.VisualSprite = m_chestView.ChestIcon;
        bubble.BakedHeaderString = Join(bubble.BakedHeaderString, m_chestView.ChestName);
        bubble.BakedMessageString = Join(
            m_chestView.ContainsCards ? StringTable.GetString("AMOUNT_CARDS", m_chestView.TotalCards.Value) : "",
            m_chestView.ContainsSoftCurrencyA ? StringTable.GetString("AMOUNT_SOFTCURRENCYA", m_chestView.SoftCurrencyAString.Value) : "",
            m_chestView.ContainsHardCurrencyA ? StringTable.GetString("AMOUNT_HARDCURRENCYA", m_chestView.HardCurrencyAString.Value) : "");
    }

    private static string Join(params IEnumerable<string> parts) =>
        parts.Where(static part => part.Length > 0).Aggregate("", static (before, part) => before.Length > 0 ? StringTable.GetString("LABEL_ONE_AND_OTHER", before, part) : part);
}
