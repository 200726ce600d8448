using System.Reflection;
using System.Text.Json.Serialization;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>All that is kept of one player.</summary>
public sealed class Account
{
    /// <summary>Digests of the secrets by which the player's devices find the account again, the latest last.</summary>
    public List<string> GameIdDigests { get; set; } = [];

    /// <summary>The secret itself, in accounts that were written before digests were.</summary>
    public string? GameId { get; set; }

    public List<DeviceAccount> DeviceAccounts { get; set; } = [];

    /// <summary>A digest of the token that the last login handed out; the token itself is kept nowhere.</summary>
    public string? TokenDigest { get; set; }

    public long Created { get; set; }

    /// <summary>Nothing has happened here but logins. Accounts that were written before this was kept count as used.</summary>
    public bool IsUntouched { get; set; }

    /// <summary>The time of the latest change; each one is later than the one before.</summary>
    public long LastUpdateTime { get; set; }

    /// <summary>Boxes for places that hold one only; the next one comes when that is opened.</summary>
    public List<WaitingChest> WaitingChests { get; set; } = [];

    /// <summary>What was in the box that was opened last, as long as the player may have it doubled.</summary>
    public LastChest? DoublableBox { get; set; }

    /// <summary>The course of the last league race; the next one is on another.</summary>
    public Tracks LastTrack { get; set; }

    /// <summary>The courses of league races since the player had had all of the league.</summary>
    public Tracks[] TracksOfRound { get; set; } = [];

    /// <summary>The season that the player was in before the server's clock went back, until it runs again or the present one is over.</summary>
    public InterruptedSeason? InterruptedSeason { get; set; }

    /// <summary>Its number alone, in accounts that were written before more was kept.</summary>
    public int LaterSeason { get; set; }

    /// <summary>What the player has added to events that are over, as long as somebody is still to be paid for what all have reached together.</summary>
    public Dictionary<string, int> PastScores { get; set; } = [];

    /// <summary>The latest season of whose end the player was told beforehand.</summary>
    public int LastSeasonWarning { get; set; }

    /// <summary>The last two rounds of each board, as far as the player has seen them.</summary>
    public List<SeenRound> Rounds { get; set; } = [];

    /// <summary>Names that the player has paid for and not taken yet.</summary>
    public int BoughtNames { get; set; }

    public List<NotificationSetting> NotificationSettings { get; set; } = [];

    public PlayerState State { get; set; } = new();

    /// <summary>When the player's game asked for something the last time; 0 since the server began.</summary>
    [JsonIgnore]
    public long LastCall { get; set; }

    /// <summary>Whether the player's game did not load its last race in time. Nobody else has to wait for it until it does once.</summary>
    [JsonIgnore]
    public bool LoadsTooLong { get; set; }

    /// <summary>A digest of the token before, by which a game learns that the player is on another device now.</summary>
    [JsonIgnore]
    public string? FormerTokenDigest { get; set; }

    /// <summary>What the file of the account holds.</summary>
    [JsonIgnore]
    public byte[] Saved { get; set; } = [];

    /// <summary>What counts, though it may not be in the file yet.</summary>
    [JsonIgnore]
    public byte[] Settled { get; set; } = [];

    /// <summary>The update that the game confirmed last, for faults that send it again.</summary>
    [JsonIgnore]
    public PlayerStateUpdate? LastSeen { get; set; }

    [JsonIgnore]
    public long Id => State.AccountId;

    /// <summary>One request after the other changes an account.</summary>
    [JsonIgnore]
    public SemaphoreSlim Turn { get; } = new(1);

    /// <summary>The player's state as the latest request has left it, for all others: the next one may be changing it just now. Before the first one it is as it was made.</summary>
    internal PlayerState CopySettledState() => Settled.Length > 0 ? AccountFile.Restore(Settled).State : State.Copy();

    /// <summary>Becomes what it was.</summary>
    public void TakeBack(Account before)
    {
        foreach (PropertyInfo field in typeof(Account).GetProperties().Where(field => field.CanWrite && !field.IsDefined(typeof(JsonIgnoreAttribute))))
        {
            field.SetValue(this, field.GetValue(before));
        }
    }
}
