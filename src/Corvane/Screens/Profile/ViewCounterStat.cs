using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Race.Net;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>One of the numbers that are counted of a player, under the name by which the game knows it.</summary>
public sealed class ViewCounterStat : ViewBase<ViewCounterStatParameters>
{
    public Bindable<string> StatName { get; } = new("");

    public Bindable<string> StatValue { get; } = new("");

    protected override void OnSetup(ViewCounterStatParameters parameters)
    {
        int? value = !parameters.FromLastRace ? PlayerStateManager.Instance!.LocalPlayerState.GetCounterState(parameters.Counter).Value
            : SessionManager.LastRaceCounters?.GetDifference.TryGetValue(parameters.Counter, out int difference) == true ? difference : null;
        (StatName.Value, StatValue.Value) = (parameters.Counter.GetString(), value?.ToString(CultureInfo.CurrentCulture) ?? "N/A");
    }
}
