namespace Corvane.Ui.Kit;

/// <summary>The row of kart parts for one place on the kart.</summary>
public sealed class CarPartsListAdapter : SlotsListAdapter;
