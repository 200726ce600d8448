using System.Globalization;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows a kind of box: its name, its picture, and what is certain to be in it.</summary>
public class ChestTypeDefinitionView : Component
{
    public Bindable<string> ChestName { get; } = new("");

    public Bindable<Sprite?> ChestIcon { get; } = new();

    public Bindable<bool> ContainsCards { get; } = new();

    /// <summary>How many cards are certain, of whatever rarity.</summary>
    public Bindable<int> TotalCards { get; } = new();

    public Bindable<bool> ContainsKartParts { get; } = new();

    public Bindable<string> KartPartsString { get; } = new("");

    public Bindable<bool> ContainsSoftCurrencyA { get; } = new();

    public Bindable<string> SoftCurrencyAString { get; } = new("");

    public Bindable<bool> ContainsHardCurrencyA { get; } = new();

    public Bindable<string> HardCurrencyAString { get; } = new("");

    /// <summary>How many cards of each rarity are certain, as long as there are any.</summary>
    public Bindable<bool> MythicalCardsGuaranteed { get; } = new();

    public Bindable<string> MinimumMythicalCardsString { get; } = new("");

    public Bindable<bool> SuperRareCardsGuaranteed { get; } = new();

    public Bindable<string> MinimumSuperRareCardsString { get; } = new("");

    public Bindable<bool> RareCardsGuaranteed { get; } = new();

    public Bindable<string> MinimumRareCardsString { get; } = new("");

    public Bindable<bool> CommonCardsGuaranteed { get; } = new();

    public Bindable<string> MinimumCommonCardsString { get; } = new("");

    public ChestTypeDefinition? Definition { get; private set; }

    /// <summary>Shows a box, closed or open.</summary>
    public void SetUp(ChestType chest, bool showOpenVisuals)
    {
        Definition = ChestDefinitions.GetChestTypeDefinition(chest);
        ChestName.Value = Definition?.Name ?? "";
        ChestIcon.Value = showOpenVisuals ? Definition?.ChestOpenIcon : Definition?.ChestClosedIcon;
        TotalCards.Value = Definition?.TotalGlimletCards + Definition?.TotalCharacterCards ?? 0;
        ContainsCards.Value = TotalCards > 0;
        ShowCards(ContainsKartParts, KartPartsString, Definition?.MinimumCarPartCards + Definition?.MinimumGoldCarParts ?? 0);
        ShowCards(MythicalCardsGuaranteed, MinimumMythicalCardsString, Definition?.TotalMythicalCards ?? 0);
        ShowCards(SuperRareCardsGuaranteed, MinimumSuperRareCardsString, Definition?.TotalSuperRareCards ?? 0);
        ShowCards(RareCardsGuaranteed, MinimumRareCardsString, Definition?.TotalRareCards ?? 0);
        ShowCards(CommonCardsGuaranteed, MinimumCommonCardsString, Definition?.TotalCommonCards ?? 0);
        ShowRange(ContainsSoftCurrencyA, SoftCurrencyAString, Definition?.SoftCurrencyAMinimum ?? 0, Definition?.SoftCurrencyAMaximum ?? 0);
        ShowRange(ContainsHardCurrencyA, HardCurrencyAString, Definition?.HardCurrencyAMinimum ?? 0, Definition?.HardCurrencyAMaximum ?? 0);
    }

    private static void ShowCards(Bindable<bool> contains, Bindable<string> text, int cards) =>
        (contains.Value, text.Value) = (cards > 0, StringTable.GetString(Strings.NUMBER_QUANTITY, cards));

    private static void ShowRange(Bindable<bool> contains, Bindable<string> text, int minimum, int maximum)
    {
        contains.Value = maximum > 0;
        text.Value = minimum < maximum ? StringTable.GetString(Strings.LABEL_X_DASH_Y, minimum, maximum) : minimum.ToString("n0", CultureInfo.CurrentCulture);
    }
}
