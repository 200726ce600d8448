using System.Globalization;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How good a driver is at one thing, and how a change would move that.</summary>
public sealed class TuneUpCardView : ViewBase<TuneUpCardViewParameters>
{
    /// <summary>The kinds of figures in the order in which pages show them.</summary>
    public static readonly IReadOnlyList<GachaCardType> Kinds = [GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique];

    private static readonly Colour s_gain = Colour.Parse("#8FE6B3");
    private static readonly Colour s_loss = Colour.Parse("#FF9AA8");

    public Bindable<int> BoostedCombinedValue { get; } = new();

    public Bindable<int> BoostedStat1Value { get; } = new();

    public Bindable<int> BoostedStat2Value { get; } = new();

    /// <summary>The change with its sign; empty without one.</summary>
    public Bindable<string> BoostedCombinedDeltaLabel { get; } = new("");

    /// <summary>The same for each of the two figures behind the value.</summary>
    public Bindable<string> BoostedStat1DeltaLabel { get; } = new("");

    public Bindable<string> BoostedStat2DeltaLabel { get; } = new("");

    public Bindable<bool> HasDelta { get; } = new();

    /// <summary>Green for more, red for less.</summary>
    public Bindable<Colour> DeltaColour { get; } = new();

    public Bindable<Colour> Stat1DeltaColour { get; } = new();

    public Bindable<Colour> Stat2DeltaColour { get; } = new();

    /// <summary>The smaller one of the values before and after, for a full bar of 1.</summary>
    public Bindable<float> NormalisedValue { get; } = new();

    /// <summary>The larger one, if they differ.</summary>
    public Bindable<float> NormalisedChange { get; } = new();

    /// <summary>Shows each kind of figure in its view: what they are made of, and what is added.</summary>
    public static void ShowAll(TuneUpCardView[] views, IStatModifier[] modifiers, params IStatModifier[] added)
    {
        for (int i = 0; i < views.Length; i++)
        {
            var parameters = new TuneUpCardViewParameters(Kinds[i]);
            Array.ForEach(modifiers, modifier => parameters.AddBaseStatModifier(modifier, includeInTotal: true));
            Array.ForEach(added, modifier => parameters.AddBoostedStatModifier(modifier));
            views[i].Refresh(parameters);
        }
    }

    protected override void OnSetup(TuneUpCardViewParameters parameters)
    {
        (int first, int second) = Sum(parameters.BaseStatModifiers, parameters.GachaCardType);
        (int boostedFirst, int boostedSecond) = Sum(parameters.BoostedStatModifiers, parameters.GachaCardType);
        (int before, int after) = (first + second, boostedFirst + boostedSecond);
        (BoostedCombinedValue.Value, BoostedStat1Value.Value, BoostedStat2Value.Value) = (after, boostedFirst, boostedSecond);
        (BoostedCombinedDeltaLabel.Value, DeltaColour.Value) = Tell(after - before);
        (BoostedStat1DeltaLabel.Value, Stat1DeltaColour.Value) = Tell(boostedFirst - first);
        (BoostedStat2DeltaLabel.Value, Stat2DeltaColour.Value) = Tell(boostedSecond - second);
        HasDelta.Value = after != before;
        NormalisedValue.Value = Math.Min(before, after) / 100f;
        NormalisedChange.Value = after == before ? 0 : Math.Max(before, after) / 100f;
    }

    private static (string Label, Colour Colour) Tell(int change) =>
        (change == 0 ? "" : string.Format(CultureInfo.CurrentCulture, StringTable.PlusOrMinusNoDecimalFormat, change), change < 0 ? s_loss : s_gain);

    private static (int First, int Second) Sum(IReadOnlyList<IStatModifier> modifiers, GachaCardType type)
    {
        (int first, int second) = (0, 0);
        foreach (IStatModifier modifier in modifiers)
        {
            (int addedFirst, int addedSecond) = modifier.GetStatValues(type);
            (first, second) = (first + addedFirst, second + addedSecond);
        }
        return (first, second);
    }
}
