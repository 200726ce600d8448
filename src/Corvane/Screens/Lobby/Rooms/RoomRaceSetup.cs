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
    private const int EqualLevelsOn = 1, EqualLevelsOff = -1, PlainKinds = 2;

    /// <summary>The rules that friends can race by; a special one only where the settings allow it.</summary>
    private static readonly (string Label, RaceMode Mode, GameplayModifier[] Modifiers)[] s_kinds =
    [
        ("LABEL_RACE_KIND_PLAIN", RaceMode.Team2P, []),
        ("LABEL_RACE_KIND_SOLO", RaceMode.Solo4P, []),
        ("LABEL_RACE_KIND_SPEED_GATES", RaceMode.Team2P, [GameplayModifier.SpeedGates]),
        ("LABEL_RACE_KIND_GRIMBOT_BLAST", RaceMode.Team2P, [GameplayModifier.GrimbotBlast]),
        ("LABEL_RACE_KIND_SLIPSTREAM_MAYHEM", RaceMode.Team2P, [GameplayModifier.SlipstreamMayhem]),
        ("LABEL_RACE_KIND_COLLECTABLES", RaceMode.Team2P, [GameplayModifier.Collectables]),
    ];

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

    public override string Kind => s_kinds[KindIndex].Label;

    public override string KindIcon => s_kinds[KindIndex].Mode == RaceMode.Team2P ? "icon_team" : "icon_profile";

    private PrivateLobbyRaceSetup Told => manager.Cache.Lobby?.Race ?? m_wanted;

    private int KindIndex
    {
        get
        {
            PrivateLobbyRaceSetup race = IsWanted(nameof(Kind)) ? m_wanted : Told;
            int index = Array.FindIndex(s_kinds, kind => kind.Mode == race.Mode && kind.Modifiers.SequenceEqual(race.GameplayModifiers ?? []));
            return Math.Max(0, index);
        }
    }

    /// <summary>Leaves out what has not enough seats for all who are there.</summary>
    public override void TurnKind(int steps)
    {
        bool hasSpecialRules = ProcessManager.GetSystemSafe<ClientSettingsManager>()?.GetSettingAsBool(ClientSettingsGroupTypes.Features, ClientSettingsTypes.PrivateLobbyGameplayModifierEnabled) == true;
        int count = hasSpecialRules ? s_kinds.Length : PlainKinds, next = KindIndex;
        do
        {
            next = (next + steps + count) % count;
        }
        while (RaceModeDefinition.Get(s_kinds[next].Mode)!.Teams < manager.Cache.Lobby?.Players.Count);
        (_, RaceMode mode, GameplayModifier[] modifiers) = s_kinds[next];
        (m_wanted.Mode, m_wanted.GameplayModifiers) = (mode, modifiers);
        manager.UIRaceMode = mode;
        Send(nameof(Kind), new PrivateLobbyRaceSetup { Mode = mode, GameplayModifiers = modifiers });
    }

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
