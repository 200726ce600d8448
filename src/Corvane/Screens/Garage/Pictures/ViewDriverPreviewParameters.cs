using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which driver is shown in its kart.</summary>
public sealed class ViewDriverPreviewParameters(Characters character) : ViewParameters
{
    public Characters Character => character;

    /// <summary>Other parts than those that the player chose.</summary>
    public IReadOnlyDictionary<CarPartType, CarPart>? CarPartsOverride { get; init; }

    /// <summary>The parts that shine up once the kart is there.</summary>
    public IReadOnlyList<CarPart> HighlightPartsOnReady { get; init; } = [];
}
