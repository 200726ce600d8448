using Corvane.Meta.Economy;
using Corvane.Meta.Profile;
using Corvane.Meta.Roster;
using Corvane.Platform.Metrics;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Flow;

/// <summary>Tells analytics of one race: how it begins, and how it has ended, as soon as it is known what that has brought.</summary>
internal sealed class RaceReport
{
    private static readonly CarPartType[] s_placesOfParts = [CarPartType.Front, CarPartType.Rear, CarPartType.Wheels];

    private readonly Session m_session;
    private readonly SessionPlayer[] m_mates;

    /// <summary>What the race was worth, which may come before the player leaves it or long after.</summary>
    private PlayerStateUpdate? m_result;
    private MetricsEvent.RaceComplete? m_untold;

    /// <summary>The race is loaded and begins.</summary>
    public RaceReport(Session session)
    {
        m_session = session;
        RaceResultReceiver.Received += TakeResult;
        m_mates = session.RaceMode == RaceMode.Team2P ? [.. session.Players.Where(player => player.IsFriendlySupportive)] : [];
        IEnumerable<string> glimlets = (session.LocalPlayer?.Powerups.Powerups ?? []).Select(card => GlimletManager.MapTypeServerToPowerups(card.Key).GetString()).Order(StringComparer.Ordinal);
        MetricsCollector.Collect(new MetricsEvent.RaceStart(
            TrackName,
            session.RaceType.GetString(),
            session.RaceMode.GetString(),
            MetricsEvent.TrophyBucket(session.LocalPlayer?.Trophies ?? -1),
            session.CurrentRunData.MatchmakingTime,
            (int)MathF.Round(RaceScene.Road.TotalTrackLength),
            session.Players.Count(player => player.Role is CharacterRoles.OpponentAIDominant or CharacterRoles.NeutralAI),
            string.Join(',', glimlets),
            DriverName,
            MateName(0),
            MateName(1),
            session.RaceId));
        if (session.LocalPlayer is { } player)
        {
            foreach (CarPartType place in s_placesOfParts)
            {
                string part = player.CarParts.Parts.TryGetValue(place, out CarPart chosen) ? chosen.GetString() : MetricsEvent.NoneValue;
                MetricsCollector.Collect(new MetricsEvent.RaceCustoms(session.RaceId, place.GetString(), part, MetricsCollector.CarPartsCategory));
            }
            foreach ((string place, string name) in PlayerProfileManager.Describe(player.ProfileLoadout))
            {
                MetricsCollector.Collect(new MetricsEvent.RaceCustoms(session.RaceId, place, name, MetricsCollector.ProfileItemsCategory));
            }
        }
    }

    /// <summary>The race was left, and its end waits for what it has brought.</summary>
    public bool IsUntold => m_untold is not null;

    private string TrackName => m_session.Track?.SceneName ?? MetricsEvent.AnalyticsUnknownStringValue;

    private string DriverName => m_session.LocalPlayer?.CharacterId.GetString() ?? MetricsEvent.AnalyticsUnknownStringValue;

    /// <summary>Takes note of how the race stands when the player leaves it, before the session ends.</summary>
    public void Leave()
    {
        RunData run = m_session.CurrentRunData;
        PlayerPositionData? own = run.LocalPlayerPositionData;
        // whoever gives up comes in behind all others, and so does the team
        int place = own?.Position + 1 ?? m_session.NumParticipants, teams = m_session.Participants.Select(player => player.TeamID).Distinct().Count();
        m_untold = new MetricsEvent.RaceComplete(
            m_session.RaceId,
            TrackName,
            m_session.RaceType.GetString(),
            m_session.RaceMode.GetString(),
            TrophiesChange: 0,
            TrophiesTotalBucket: "",
            own is null ? null : run.GetTimeFromLeaderMs(own.Position),
            m_session.RaceMode == RaceMode.Solo4P ? place : own?.TeamPosition + 1 ?? teams,
            place,
            run.RingsCollected,
            DidNotFinish: own is not { DidFinish: true },
            TokensChange: 0,
            TokensTotalBucket: "",
            DriverName,
            m_session.LocalPlayer?.CharacterRank + 1 ?? 0,
            MateName(0),
            MateLevel(0),
            MateName(1),
            MateLevel(1),
            run.SpeedGateHits);
        if (m_result is not null || m_session.IsLocalConnection)
        {
            Tell();
        }
    }

    /// <summary>Tells the end of a race that was left, unless that was done: what it has brought is known, or nobody can wait for that any longer.</summary>
    public void Tell()
    {
        RaceResultReceiver.Received -= TakeResult;
        if (m_untold is { } complete)
        {
            m_untold = null;
            MetricsCollector.Collect(complete with
            {
                TrophiesChange = GetGain(Resource.Trophies),
                TrophiesTotalBucket = MetricsEvent.TrophyBucket(ResourceManager.GetResource(Resource.Trophies)),
                TokensChange = GetGain(Resource.SoftCurrencyA),
                TokensTotalBucket = MetricsEvent.TokenBucket(ResourceManager.GetResource(Resource.SoftCurrencyA)),
            });
        }
    }

    private void TakeResult(PlayerStateUpdate update)
    {
        if (update.ExtraData?.RaceId is not { Length: > 0 } id || id == m_session.RaceId)
        {
            m_result = update;
            if (m_untold is not null)
            {
                Tell();
            }
        }
    }

    private int GetGain(Resource type) => m_result is null ? 0 : ResourceManager.GetChange(type, m_result);

    private string MateName(int place) => m_mates.ElementAtOrDefault(place)?.CharacterId.GetString() ?? "";

    private int MateLevel(int place) => m_mates.ElementAtOrDefault(place)?.CharacterRank + 1 ?? 0;
}
