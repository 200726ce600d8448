using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>What a race on a server has brought the player, as the server tells it.</summary>
public sealed class RaceRewardPageParameters : GuiPageParameters
{
    public required Characters Character { get; init; }

    /// <summary>The player's place, from 0.</summary>
    public required int Position { get; init; }

    /// <summary>Rings that the player held at the finish.</summary>
    public required int Rings { get; init; }

    public required PlayerProgress Before { get; init; }

    public required PlayerProgress After { get; init; }

    /// <summary>The place of the box that was won; 0 without one.</summary>
    public required ChestOrigin VictoryChestSlot { get; init; }

    /// <summary>The race was won, and there was no free place for the box.</summary>
    public required bool IsRowFull { get; init; }

    /// <summary>A card that lay on the way; null for who has won a box.</summary>
    public GatchaCardDelta? Found { get; init; }

    /// <summary>The results have not told coins and experience.</summary>
    public bool ShowsGains { get; init; } = true;

    /// <summary>What the last race has brought, if the server has told it and the player has not seen it yet; null from then on.</summary>
    public static RaceRewardPageParameters? TakeLatest() => SessionManager.LastRace is not { HasReward: true, IsComplete: true } race || !race.ShowOnce(LastRace.Part.Reward) ? null : new()
    {
        Character = race.Driver,
        Position = race.Run.LocalPlayerPosition,
        Rings = race.Run.RingsCollected,
        Before = race.Before,
        After = race.After,
        VictoryChestSlot = race.Box,
        IsRowFull = race.HadNoPlaceForBox,
        Found = race.Found,
        ShowsGains = race.ShowOnce(LastRace.Part.Gains),
    };

    /// <summary>The player has seen it count up already.</summary>
    public bool FullResultsShown { get; set; }
}
