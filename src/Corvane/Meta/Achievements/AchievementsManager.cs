using System.Text.Json;
using Corvane.Backend;

namespace Corvane.Meta.Achievements;

/// <summary>Knows what the player has achieved. That is kept in a file of its own in the player's folder, since no server counts it.</summary>
public sealed class AchievementsManager : ISystem
{
    /// <summary>Stands in the file before the number of the player's account.</summary>
    private const string PlayerKey = "Player";

    private readonly List<(Deed Deed, int Step)> m_untold = [];
    private readonly HashSet<Deed> m_unseen = [];
    private bool m_isKept;

    /// <summary>Whose achievements these are; 0 as long as no server knows the player.</summary>
    private long m_player;

    public AchievementsManager()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => Open());
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => QXEventDispatch.UnregisterAllInterests(this));
    }

    /// <summary>Comes when the player has achieved something.</summary>
    public static FastAction? OnReached { get; set; }

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<Deed> Deeds { get; private set; } = [];

    /// <summary>What was reached last, since the game began; null for nothing.</summary>
    public Deed? Newest { get; private set; }

    private static string FilePath => Path.Combine(Paths.Writable, "achievements.json");

    /// <summary>Whether a step of it was reached since the player has looked at the list.</summary>
    public bool IsNew(Deed deed) => m_unseen.Contains(deed);

    /// <summary>The player has looked at the list.</summary>
    public void MarkSeen() => m_unseen.Clear();

    /// <summary>What was reached and nobody has told the player yet. It counts as told afterwards.</summary>
    public (Deed Deed, int Step)[] TakeUntold()
    {
        (Deed, int)[] told = [.. m_untold];
        m_untold.Clear();
        return told;
    }

    /// <summary>Begins with nothing, as a new player does.</summary>
    public void Forget()
    {
        foreach (Achievement step in Deeds.SelectMany(deed => deed.Steps))
        {
            step.Percent = 0;
        }
        m_untold.Clear();
        m_unseen.Clear();
        (Newest, m_player) = (null, AccountManager.InvalidAccountId);
        if (m_isKept)
        {
            Try("forgotten", () => File.Delete(FilePath));
        }
    }

    /// <summary>What the player had done before the game began is not told.</summary>
    private void Open()
    {
        // a game that keeps nothing begins anew each time
        m_isKept = ProcessManager.GetSystemSafe<QXPropertyStore>() is not null;
        Deeds = Achievements.Deeds.Make();
        Dictionary<string, double> kept = m_isKept ? Load() : [];
        foreach (Achievement step in Deeds.SelectMany(deed => deed.Steps))
        {
            step.Percent = kept.GetValueOrDefault(step.Id);
        }
        m_player = (long)kept.GetValueOrDefault(PlayerKey);
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        Event_PlayerStateIngestUpdateComplete();
        m_untold.Clear();
        m_unseen.Clear();
        Newest = null;
    }

    private void Event_PlayerStateIngestUpdateComplete()
    {
        long player = AccountManager.AccountId;
        if (m_player != AccountManager.InvalidAccountId && player != AccountManager.InvalidAccountId && player != m_player)
        {
            Forget();                                                       // another account has taken over this folder
        }
        m_player = player == AccountManager.InvalidAccountId ? m_player : player;
        int untold = m_untold.Count;
        foreach (Deed deed in Deeds)
        {
            for (int step = 0; step < deed.Steps.Count; step++)
            {
                if (deed.Steps[step].Evaluate() && deed.Steps[step].IsComplete)
                {
                    m_untold.Add((deed, step));
                    m_unseen.Add(deed);
                    Newest = deed;
                }
            }
        }
        if (m_untold.Count > untold)
        {
            Save();
            OnReached.Invoke();
        }
    }

    /// <summary>A file that cannot be read is set aside, never overwritten.</summary>
    private static Dictionary<string, double> Load()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, double>>(SafeFile.Read(FilePath)) ?? [] : [];
        }
        catch (Exception failure) when (failure is JsonException or IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The player's achievements cannot be read: {failure.Message}");
            if (failure is JsonException)
            {
                File.Move(FilePath, FilePath + ".damaged", overwrite: true);
            }
            return [];
        }
    }

    private void Save()
    {
        if (m_isKept)
        {
            Dictionary<string, double> reached = Deeds.SelectMany(deed => deed.Steps).Where(step => step.Percent > 0).ToDictionary(step => step.Id, step => step.Percent);
            reached.Add(PlayerKey, m_player);
            Try("kept", () => SafeFile.Replace(FilePath, JsonSerializer.SerializeToUtf8Bytes(reached)));
        }
    }

    private static void Try(string what, Action change)
    {
        try
        {
            change();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The player's achievements cannot be {what}: {failure.Message}");
        }
    }
}
