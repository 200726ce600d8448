namespace Corvane.Ui.Kit;

/// <summary>The kart parts for one place on the kart.</summary>
public sealed class CarPartsListAdapter : SlotsListAdapter;
