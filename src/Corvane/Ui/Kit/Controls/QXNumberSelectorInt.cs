namespace Corvane.Ui.Kit;

/// <summary>Chooses a whole number, such as the laps of a race.</summary>
public sealed class QXNumberSelectorInt() : QXNumberSelector<int>(decimals: 0);
