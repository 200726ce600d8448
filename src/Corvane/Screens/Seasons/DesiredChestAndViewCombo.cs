using Corvane.Screens.Chests;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>A kind of box, and the view that shows the one of a league.</summary>
public sealed class DesiredChestAndViewCombo
{
    private readonly ChestTypeDefinitionView? m_chestView;
    private readonly ChestCategory m_category;

    public ChestTypeDefinitionView? ChestView => m_chestView;

    public ChestCategory Category => m_category;
}
