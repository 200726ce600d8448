using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <param name="counter">What is counted.</param>
/// <param name="fromLastRace">Only what the last race has added.</param>
public sealed class ViewCounterStatParameters(Counters counter, bool fromLastRace) : ViewParameters
{
    public Counters Counter => counter;

    public bool FromLastRace => fromLastRace;
}
