namespace Corvane.Ui.Kit;

/// <summary>Chooses a number with two decimals.</summary>
public sealed class QXNumberSelectorFloat() : QXNumberSelector<float>(decimals: 2);
