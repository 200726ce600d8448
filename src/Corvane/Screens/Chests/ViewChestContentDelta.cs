using System.Globalization;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Tells what one box holds more than another, such as the box of a season after the next league.</summary>
public sealed class ViewChestContentDelta : Component
{
    public Bindable<string> SoftCurrencyDelta { get; } = new("");

    public Bindable<bool> HasSoftCurrencyDelta { get; } = new();

    public Bindable<string> HardCurrencyDelta { get; } = new("");

    public Bindable<bool> HasHardCurrencyDelta { get; } = new();

    public Bindable<string> TotalCardsDelta { get; } = new("");

    public Bindable<bool> HasTotalCardsDelta { get; } = new();

    public Bindable<string> MythicalCardsDelta { get; } = new("");

    public Bindable<bool> HasMythicalCardsDelta { get; } = new();

    public Bindable<string> SuperRareCardsDelta { get; } = new("");

    public Bindable<bool> HasSuperRareCardsDelta { get; } = new();

    public Bindable<string> RareCardsDelta { get; } = new("");

    public Bindable<bool> HasRareCardsDelta { get; } = new();

    public Bindable<string> CommonCardsDelta { get; } = new("");

    public Bindable<bool> HasCommonCardsDelta { get; } = new();

    public void SetUp(ChestType from, ChestType to) => SetUp(ChestDefinitions.GetChestTypeDefinition(from), ChestDefinitions.GetChestTypeDefinition(to));

    /// <summary>Without one of the boxes there is no difference.</summary>
    public void SetUp(ChestTypeDefinition? from, ChestTypeDefinition? to)
    {
        Show(SoftCurrencyDelta, HasSoftCurrencyDelta, chest => chest.SoftCurrencyAMinimum);
        Show(HardCurrencyDelta, HasHardCurrencyDelta, chest => chest.HardCurrencyAMinimum);
        Show(TotalCardsDelta, HasTotalCardsDelta, chest => chest.TotalCards);
        Show(MythicalCardsDelta, HasMythicalCardsDelta, chest => chest.TotalMythicalCards);
        Show(SuperRareCardsDelta, HasSuperRareCardsDelta, chest => chest.TotalSuperRareCards);
        Show(RareCardsDelta, HasRareCardsDelta, chest => chest.TotalRareCards);
        Show(CommonCardsDelta, HasCommonCardsDelta, chest => chest.TotalCommonCards);

        void Show(Bindable<string> text, Bindable<bool> differs, Func<ChestTypeDefinition, int> count)
        {
            int delta = from is null || to is null ? 0 : count(to) - count(from);
            (text.Value, differs.Value) = (string.Format(CultureInfo.CurrentCulture, StringTable.PlusOrMinusNoDecimalFormat, delta), delta != 0);
        }
    }
}
