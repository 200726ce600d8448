using System.Collections.Immutable;
using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Meta.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// The next race of the room, which the host decides. What the host has just changed is shown at once, and stays until the server has answered,
/// whatever else is heard meanwhile.
/// </summary>
internal sealed class RoomRaceSetup(PrivateRaceManager manager) : RaceSetup
{
    private const int EqualLevelsOn = 1, EqualLevelsOff = -1;

    private readonly PrivateLobbyRaceSetup m_wanted = new();

    /// <summary>How many changes of each kind the server has not answered yet.</summary>
    private readonly Dictionary<string, int> m_underWay = [];

    public override bool CanChange => manager is { Cache.LocalPlayer.Role: PrivateLobbyRole.Host, Cache.Lobby.Status: PrivateLobbyStatus.Open, Agent.Countdown: < 0 };

    public override int MostLaps => 9;

    public override TrackDefinition Track
    {
        get => TrackManager.OnOffer.FirstOrDefault(track => track.TrackType == (IsWanted(nameof(Track)) ? m_wanted.Track : Told.Track)) ?? TrackManager.OnOffer.First();
        set
        {
            m_wanted.Track = value.TrackType;
            Send(nameof(Track), new PrivateLobbyRaceSetup { Track = value.TrackType });
        }
    }

    public override int Laps
    {
        get => IsWanted(nameof(Laps)) ? m_wanted.Laps : Told.Laps;
        set
        {
            m_wanted.Laps = value;
            Send(nameof(Laps), new PrivateLobbyRaceSetup { Laps = value });
        }
    }

    public override bool HasEqualLevels
    {
        get => (IsWanted(nameof(HasEqualLevels)) ? m_wanted.Balance : Told.Balance) > 0;
        set
        {
            m_wanted.Balance = value ? EqualLevelsOn : EqualLevelsOff;
            Send(nameof(HasEqualLevels), new PrivateLobbyRaceSetup { Balance = m_wanted.Balance });
        }
    }

    public override int EqualLevel => HasEqualLevels ? RaceBalanceDefinition.GetEqualLevel(RaceType.Private) : 0;

    public override bool IsSolo => manager.Cache.Lobby?.Race.Mode == RaceMode.Solo4P;

    public override RaceMode Mode
    {
        get => IsWanted(nameof(Mode)) ? m_wanted.Mode : Told.Mode;
        set
        {
            m_wanted.Mode = manager.UIRaceMode = value;
            Send(nameof(Mode), new PrivateLobbyRaceSetup { Mode = value });
        }
    }

    /// <summary>Those that have seats for all who are there.</summary>
    public override ImmutableArray<RaceMode> Modes =>
        [.. new[] { RaceMode.Team2P, RaceMode.Solo4P }.Where(mode => RaceModeDefinition.Get(mode)!.Teams >= (manager.Cache.Lobby?.Players.Count ?? 0))];

    public override GameplayModifier GameplayModifier
    {
        get => (IsWanted(nameof(GameplayModifier)) ? m_wanted : Told).GameplayModifiers?.FirstOrDefault() ?? 0;
        set
        {
            m_wanted.GameplayModifiers = value == 0 ? [] : [value];
            Send(nameof(GameplayModifier), new PrivateLobbyRaceSetup { GameplayModifiers = m_wanted.GameplayModifiers });
        }
    }

    /// <summary>None where the settings do not allow any.</summary>
    public override ImmutableArray<GameplayModifier> GameplayModifiers =>
        ProcessManager.GetSystemSafe<ClientSettingsManager>()?.GetSettingAsBool(ClientSettingsGroupTypes.Features, ClientSettingsTypes.PrivateLobbyGameplayModifierEnabled) == true
            ? [.. GameplayModifierDefinition.GetAll().Select(rule => rule.GameplayModifier)]
            : [];

    private PrivateLobbyRaceSetup Told => manager.Cache.Lobby?.Race ?? m_wanted;

    private bool IsWanted(string change) => m_underWay.GetValueOrDefault(change) > 0;

    /// <summary>Each kind of change has an id of its own: of those that wait only the last one is sent.</summary>
    private void Send(string change, PrivateLobbyRaceSetup setup)
    {
        m_underWay[change] = m_underWay.GetValueOrDefault(change) + 1;
        Tell();
        manager.UpdateRaceSetup(setup, (_, _) =>
        {
            m_underWay[change]--;
            Tell();
        }, change);
    }
}
