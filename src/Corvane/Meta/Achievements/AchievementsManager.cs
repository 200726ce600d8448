using System.Text.Json;

namespace Corvane.Meta.Achievements;

/// <summary>Knows what the player has achieved. That is kept in a file of its own in the player's folder, since no server counts it.</summary>
public sealed class AchievementsManager : ISystem
{
    private readonly List<(Deed Deed, int Step)> m_untold = [];
    private readonly HashSet<Deed> m_unseen = [];
    private bool m_isKept;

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
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        Event_PlayerStateIngestUpdateComplete();
        m_untold.Clear();
        m_unseen.Clear();
        Newest = null;
    }

    private void Event_PlayerStateIngestUpdateComplete()
    {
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
        if (!m_isKept)
        {
            return;
        }
        try
        {
            SafeFile.Replace(FilePath, JsonSerializer.SerializeToUtf8Bytes(Deeds.SelectMany(deed => deed.Steps).Where(step => step.Percent > 0).ToDictionary(step => step.Id, step => step.Percent)));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The player's achievements cannot be kept: {failure.Message}");
        }
    }
}
