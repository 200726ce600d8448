using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>What the server keeps for a player: who it is, what it owns, and what it has put together. Whatever the server does not name is there, with nothing in it.</summary>
public partial class PlayerState
{
    private string m_playerName = "";

    /// <summary>The state of somebody else, or one to choose from.</summary>
    public PlayerState(Record snapshot) => Populate(snapshot);

    private protected PlayerState()
    {
    }

    public long AccountId { get; private set; }

    public string AccountIdString => AccountId.ToString(System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>The name that others see. While it is not known, a word for who the player is to the local one.</summary>
    public virtual string PlayerName => GlobalSettingsManager.Names.Clean(m_playerName) ?? StringTable.GetString(Strings.LABEL_TEAM_RIVAL);

    /// <summary>The league; 0 before the first one.</summary>
    public Tiers Tier { get; private set; }

    /// <summary>The player's age, and what the player last agreed to; zeros for what is not known.</summary>
    public ConsentState Consent { get; private set; } = s_noConsent;

    /// <summary>-1 when it is not known.</summary>
    public int Age => Consent.Age > 0 ? Consent.Age : -1;

    public DateTime LastAgeSetTime => StateChange.ToTime(Consent.LastAgeSetTime);

    public CharacterLoadout ActiveCharacterLoadout { get; private set; }

    public GlimletLoadout ActiveGlimletLoadout { get; private set; }

    /// <summary>How often the trophies of a race were doubled lately, when last, and whether it was the last race.</summary>
    public int DoubleTrophyRaceRewardCount { get; private set; }

    public long LastDoubleTrophyRaceRewardTime { get; private set; }

    public bool IsLastTrophyRaceRewardDoubled { get; private set; }

    public CharacterStateDictionary Characters { get; } = new();

    public LoadoutStateDictionary Loadouts { get; } = new();

    public GlimletStateDictionary Glimlets { get; } = new();

    public GlimletLoadoutStateDictionary GlimletLoadouts { get; } = new();

    public ResourceStateDictionary Resources { get; } = new();

    public ChestStateDictionary Chests { get; } = new();

    public CounterStateDictionary Counters { get; } = new();

    public AppleLeaderboardStateDictionary AppleLeaderboards { get; } = new();

    public CarPartStateDictionary CarParts { get; } = new();

    /// <summary>What can dress the banner, of all kinds.</summary>
    public ProfileItemStateDictionary ProfileItems { get; } = new();

    /// <summary>What does dress it.</summary>
    public ProfileLoadoutState ProfileLoadout { get; private set; } = new();

    public ProgressionRewardStateDictionary ProgressionRewards { get; } = new();

    /// <summary>The driver whom the player races with; 0 for none.</summary>
    public Characters SelectedCharacter =>
        GetActiveLoadoutState().CharacterSlots.GetValueOrDefault(CharacterSlot.Slot1) is not 0 and var driver ? CharacterDefinition.GetOrFirst(driver)?.CharacterID ?? driver : 0;

    /// <summary>The name as the server keeps it; empty for none.</summary>
    private protected string StoredName => m_playerName;

    public CharacterState GetCharacterState(Characters character) => Characters.Get(character);

    public GlimletState GetGlimletState(Glimlet glimlet) => Glimlets.Get(glimlet);

    public LoadoutState GetLoadoutState(CharacterLoadout loadout) => Loadouts.Get(loadout);

    public LoadoutState GetActiveLoadoutState() => GetLoadoutState(ActiveCharacterLoadout);

    public GlimletLoadoutState GetGlimletLoadoutState(GlimletLoadout loadout) => GlimletLoadouts.Get(loadout);

    public GlimletLoadoutState GetActiveGlimletLoadoutState() => GetGlimletLoadoutState(ActiveGlimletLoadout);

    public CounterState GetCounterState(Counters counter) => Counters.Get(counter);

    public CarPartState GetCarPartState(CarPart carPart) => CarParts.Get(carPart);

    public ProfileItemState GetProfileItemState(ProfileItem item) => ProfileItems.Get(item);

    public ProgressionRewardState GetProgressionRewardState(ProgressionReward reward) => ProgressionRewards.Get(reward);

    /// <summary>A place for chests, or null when the player does not have it.</summary>
    public ChestState? GetChestState(ChestOrigin origin) => Chests.GetValueOrDefault(origin);

    /// <summary>How much the player has of something; 0 when the state does not name it.</summary>
    public int GetResourceAmount(Tarvo.Enums.Resources resource) => Resources.GetValueOrDefault(resource)?.Amount ?? 0;

    /// <summary>So many drivers, the most used first; null where there are no more.</summary>
    public CharacterState?[] GetMostUsedCharacters(int count)
    {
        CharacterState?[] most = [.. Characters.Values.OrderByDescending(driver => driver.UseCount).ThenBy(driver => driver.CharacterDefinition?.Name, StringComparer.CurrentCulture).Take(count)];
        Array.Resize(ref most, count);
        return most;
    }

    /// <summary>When trophies can be doubled again, so long after the last time; false when they never were.</summary>
    public bool TryGetNextDoubleTrophyResetTime(int minutes, out DateTime time)
    {
        time = LastDoubleTrophyRaceRewardTime == 0 ? default : StateChange.ToTime(LastDoubleTrophyRaceRewardTime).AddMinutes(minutes);
        return LastDoubleTrophyRaceRewardTime != 0;
    }

    /// <summary>Puts the teams of a state in place of these.</summary>
    public void RepopulateCharacterLoadouts(Record snapshot)
    {
        ActiveCharacterLoadout = snapshot.ActiveCharacterLoadout;
        Loadouts.Populate(snapshot.CharacterLoadouts);
    }

    /// <summary>Puts the sets of power-ups of a state in place of these.</summary>
    public void RepopulateGlimletLoadouts(Record snapshot)
    {
        ActiveGlimletLoadout = snapshot.ActiveGlimletLoadout;
        GlimletLoadouts.Populate(snapshot.GlimletLoadouts);
    }
}
