using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>How the state follows the server's records.</summary>
public partial class PlayerState
{
    private static readonly ConsentState s_noConsent = new() { LastConsentedAge = 0, LastConsentedTargetAge = 0, LastConsentedLegalVersion = 0, LastConsentedCountryVersion = 0 };

    /// <summary>Replaces everything by what the server keeps.</summary>
    private protected void Populate(Record snapshot)
    {
        AccountId = snapshot.AccountId;
        m_playerName = snapshot.PlayerName ?? "";
        Tier = snapshot.Tier;
        Consent = MergeConsent(s_noConsent, snapshot.Consent);
        TakeDoubledTrophies(snapshot.DoubleTrophyRaceRewardCount, snapshot.LastDoubleTrophyRaceRewardTime, snapshot.IsLastTrophyRaceRewardDoubled);
        Characters.Populate(snapshot.Characters);
        RepopulateCharacterLoadouts(snapshot);
        Glimlets.Populate(snapshot.Glimlets);
        RepopulateGlimletLoadouts(snapshot);
        Resources.Populate(snapshot.Resources);
        Chests.Populate(snapshot.Chests);
        Counters.Populate(snapshot.Counters);
        AppleLeaderboards.Populate(snapshot.AppleLeaderboards);
        CarParts.Populate(snapshot.CarParts);
        ProfileItems.Populate(snapshot.ProfileItems);
        ProfileLoadout = new ProfileLoadoutState(snapshot.ProfileLoadout);
        ProgressionRewards.Populate(snapshot.ProgressionRewards);
    }

    /// <summary>Applies one operation of an update to what every player has.</summary>
    private protected virtual void IngestUpdateDelta(PlayerStateDelta delta, UpdateOperations operation, UpdateTypes type, bool reverse)
    {
        if (!reverse)
        {
            IngestValues(delta, operation, type);
        }
        Characters.IngestUpdate(delta.Characters, operation, reverse);
        Loadouts.IngestUpdate(delta.CharacterLoadouts, operation, reverse);
        Glimlets.IngestUpdate(delta.Glimlets, operation, reverse);
        GlimletLoadouts.IngestUpdate(delta.GlimletLoadouts, operation, reverse);
        Resources.IngestUpdate(delta.Resources, operation, reverse);
        Chests.IngestUpdate(delta.Chests, operation, reverse);
        Counters.IngestUpdate(delta.Counters, operation, reverse);
        AppleLeaderboards.IngestUpdate(delta.AppleLeaderboards, operation, reverse);
        CarParts.IngestUpdate(delta.CarParts, operation, reverse);
        ProfileItems.IngestUpdate(delta.ProfileItems, operation, reverse);
        if (delta.ProfileLoadout is { } profileLoadout)
        {
            ProfileLoadout.IngestUpdate(profileLoadout, operation, reverse);
        }
        ProgressionRewards.IngestUpdate(delta.ProgressionRewards, operation, reverse);
    }

    private void IngestValues(PlayerStateDelta delta, UpdateOperations operation, UpdateTypes type)
    {
        if (operation == UpdateOperations.Set && PlayerStateManager.RaceResultUpdateTypes.Contains(type))
        {
            TakeDoubledTrophies(delta.DoubleTrophyRaceRewardCount, delta.LastDoubleTrophyRaceRewardTime, delta.IsLastTrophyRaceRewardDoubled);
        }
        ActiveCharacterLoadout = delta.ActiveCharacterLoadout != 0 ? delta.ActiveCharacterLoadout : ActiveCharacterLoadout;
        ActiveGlimletLoadout = delta.ActiveGlimletLoadout != 0 ? delta.ActiveGlimletLoadout : ActiveGlimletLoadout;
        IngestName(delta.PlayerName);
        IngestTier(delta.Tier);
        IngestConsent(delta.Consent);
    }

    private protected void IngestName(string? name)
    {
        if (!string.IsNullOrEmpty(name) && name != m_playerName)
        {
            m_playerName = name;
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerNameChanged);
        }
    }

    private void IngestTier(Tiers tier)
    {
        if (tier == 0)
        {
            return;
        }
        QXEventDispatch.GenerateEvent(EventNames.IngestingTierUpdate, tier);
        if (tier != Tier)
        {
            Tier = tier;
            QXEventDispatch.GenerateEvent(EventNames.OnTierChanged, tier);
        }
    }

    private void IngestConsent(ConsentState? consent)
    {
        if (consent is null)
        {
            return;
        }
        int ageBefore = Age;
        Consent = MergeConsent(Consent, consent);
        if (Age != ageBefore)
        {
            QXEventDispatch.GenerateEvent(EventNames.PlayersAgeSet);
        }
    }

    /// <summary>What a record says, on top of what was known before.</summary>
    private static ConsentState MergeConsent(ConsentState known, ConsentState? sent)
    {
        return new ConsentState
        {
            Age = sent?.Age is { } age and > 0 ? age : known.Age,
            LastAgeSetTime = sent?.LastAgeSetTime is { } time and not 0 ? time : known.LastAgeSetTime,
            LastConsentedAge = Latest(sent?.LastConsentedAge, known.LastConsentedAge),
            LastConsentedTargetAge = Latest(sent?.LastConsentedTargetAge, known.LastConsentedTargetAge),
            LastConsentedLegalVersion = Latest(sent?.LastConsentedLegalVersion, known.LastConsentedLegalVersion),
            LastConsentedCountryVersion = Latest(sent?.LastConsentedCountryVersion, known.LastConsentedCountryVersion),
        };

        static int Latest(int? sent, int known) => sent is null or -1 ? known : sent.Value;
    }

    private void TakeDoubledTrophies(int count, long lastTime, bool isLast) =>
        (DoubleTrophyRaceRewardCount, LastDoubleTrophyRaceRewardTime, IsLastTrophyRaceRewardDoubled) = (count, lastTime, isLast);

    /// <summary>A record of the whole state.</summary>
    public virtual Record ToRecord() => new()
    {
        AccountId = AccountId,
        PlayerName = m_playerName,
        Tier = Tier,
        Consent = Consent,
        DoubleTrophyRaceRewardCount = DoubleTrophyRaceRewardCount,
        LastDoubleTrophyRaceRewardTime = LastDoubleTrophyRaceRewardTime,
        IsLastTrophyRaceRewardDoubled = IsLastTrophyRaceRewardDoubled,
        Characters = Characters.ToRecords(),
        ActiveCharacterLoadout = ActiveCharacterLoadout,
        CharacterLoadouts = Loadouts.ToRecords(),
        Glimlets = Glimlets.ToRecords(),
        ActiveGlimletLoadout = ActiveGlimletLoadout,
        GlimletLoadouts = GlimletLoadouts.ToRecords(),
        Resources = Resources.ToRecords(),
        Chests = Chests.ToRecords(),
        Counters = Counters.ToRecords(),
        AppleLeaderboards = AppleLeaderboards.ToRecords(),
        CarParts = CarParts.ToRecords(),
        ProfileItems = ProfileItems.ToRecords(),
        ProfileLoadout = ProfileLoadout.ToRecord(),
        ProgressionRewards = ProgressionRewards.ToRecords(),
    };
}
