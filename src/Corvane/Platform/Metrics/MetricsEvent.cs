using System.Reflection;
using System.Text.RegularExpressions;

namespace Corvane.Platform.Metrics;

/// <summary>
/// Something that happened in the game and is counted. Each kind is one record of this list. Its name and those of its parameters, in small letters, are what
/// receivers read, in this order; so none of them is ever changed. What is null is left out.
/// </summary>
public abstract partial record MetricsEvent
{
    /// <summary>Stands for an empty place.</summary>
    public const string NoneValue = "None";

    /// <summary>Stands for what is not known.</summary>
    public const string AnalyticsUnknownStringValue = "unknown";

    private const int TrophiesTotalBucketRange = 50;
    private const int TokensTotalBucketRange = 500;

    /// <summary>The name of the kind.</summary>
    public string EventName => ToSnakeCase(GetType().Name);

    /// <summary>A new analytics session has begun, or the last one is over after so many seconds; -1 when nobody knows.</summary>
    public sealed record SessionStart : MetricsEvent;
    public sealed record SessionEnd(int SessionLength) : MetricsEvent;

    /// <summary>A server has made an account for the player, and has let the player in.</summary>
    public sealed record NewPlayer : MetricsEvent;
    public sealed record PlayerLogin : MetricsEvent;

    /// <summary>A new player has come to the end of a stage of the tutorial.</summary>
    public sealed record FTUE(string FTUEPhase, string FTUEStage) : MetricsEvent;

    /// <summary>A button was pressed that somebody wants to know about, on this page and dialog.</summary>
    public sealed record ButtonPressed(string Name, bool Enabled, string Menu, string Dialog) : MetricsEvent;
    public sealed record SettingsUpdated(string Setting, string OldValue, string NewValue) : MetricsEvent;

    /// <summary>A race was loaded and begins. Behind it follows what the player's kart and banner wear, a place at a time.</summary>
    public sealed record RaceStart(
        string TrackName, string RaceType, string RaceMode, string TrophiesTotalBucket, int MatchmakingTime, int RaceDistance, int NumOpponentBots, string GlimletsEquipped,
        string PlayerCharacterName, string AiCharacter1Name, string AiCharacter2Name, string RaceID) : MetricsEvent;
    public sealed record RaceCustoms(string RaceID, string Type, string Name, string Category) : MetricsEvent;

    /// <summary>The connection to a race broke, and came back.</summary>
    public sealed record RaceDisconnect(string RaceID) : MetricsEvent;
    public sealed record RaceReconnect(string RaceID) : MetricsEvent;

    /// <summary>The player has left a race. Places count from 1, and times in milliseconds.</summary>
    public sealed record RaceComplete(
        string RaceID, string TrackName, string RaceType, string RaceMode, int TrophiesChange, string TrophiesTotalBucket, float? TimeBehindLeader, int TeamFinishPosition,
        int PlayerFinishPosition, int RingsCollected, bool DidNotFinish, int TokensChange, string TokensTotalBucket, string PlayerCharacterName, int PlayerCharacterLevel,
        string AiCharacter1Name, int? AiCharacter1Level, string AiCharacter2Name, int? AiCharacter2Level, int? SpeedGatesUsed) : MetricsEvent;

    /// <summary>The player has got or spent something. The reference names the change of the player's state that it belongs to.</summary>
    public sealed record ResourceChange(string Type, int Quantity, string Name, string Category, bool IsSpend, string ReferenceID) : MetricsEvent;

    /// <summary>A purchase has brought cards of a power-up, and has changed the player's coins by so many: below zero unless it was paid otherwise.</summary>
    public sealed record PurchaseGlimlets(int TokensChange, string TokensTotalBucket, string Type, int Quantity, string Rarity) : MetricsEvent;

    /// <summary>The player has dressed something differently.</summary>
    public sealed record CustomisationApplied(
        string TypeBefore, string NameBefore, string CategoryBefore, string TypeAfter, string NameAfter, string CategoryAfter) : MetricsEvent;

    /// <summary>The player has added something to what all reach together in an event, and has come to an own step in it, the first of which is 1.</summary>
    public sealed record CommunityChallengeContributionUpdated(string EventID, int EventType, int ContributionAdded, int ContributionTotal, int ContributionTarget) : MetricsEvent;
    public sealed record CommunityChallengeMilestoneCompleted(string EventID, int EventType, int MilestoneCompleted, int MilestoneCount) : MetricsEvent;

    /// <summary>Between which numbers the player's trophies lie: nobody is to be known by them.</summary>
    public static string TrophyBucket(int trophies) => Bucket(trophies, TrophiesTotalBucketRange);

    /// <summary>The same for coins.</summary>
    public static string TokenBucket(int coins) => Bucket(coins, TokensTotalBucketRange);

    /// <summary>What the event tells, for whoever asks to keep.</summary>
    public JSONHashtable FillEventDetail()
    {
        JSONHashtable detail = JSONHashtable.Create();
        foreach (ParameterInfo member in GetType().GetConstructors()[0].GetParameters())
        {
            string name = ToSnakeCase(member.Name!);
            switch (GetType().GetProperty(member.Name!)!.GetValue(this))
            {
                case string text: detail.Add(name, text); break;
                case bool truth: detail.Add(name, truth); break;
                case int number: detail.Add(name, number); break;
                case float number: detail.Add(name, number); break;
            }
        }
        return detail;
    }

    private static string Bucket(int value, int range)
    {
        int lower = (int)Math.Floor((double)value / range) * range;
        return FormattableString.Invariant($"{lower}-{lower + range - 1}");
    }

    /// <summary>"AiCharacter1Name" becomes "ai_character_1_name", and "RaceID" "race_id".</summary>
    private static string ToSnakeCase(string name) => WordStart().Replace(name, "_").ToLowerInvariant();

    [GeneratedRegex("(?<=[a-z])(?=[A-Z0-9])|(?<=[0-9])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex WordStart();
}
