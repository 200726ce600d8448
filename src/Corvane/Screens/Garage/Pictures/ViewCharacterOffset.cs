using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The picture of a driver, in its frame as it fits.</summary>
public sealed class ViewCharacterOffset : ViewTransformOffset<Characters>;
