using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using StateServerApi;

namespace Corvane.Meta.Economy;

/// <summary>Remembers on this device what the player is about to unpack. When the game ends before that was seen, the next start shows it.</summary>
public sealed class UnseenContent : ComponentSingleton<UnseenContent>
{
    private const string Key = "UnseenContent";

    /// <summary>Stands for what was asked for and has not come yet.</summary>
    private const string Asked = "asked";

    /// <summary>What has come, as text; empty while the player has seen everything.</summary>
    private string m_content = "";

    /// <summary>Nothing shows it any more, since the game has ended or it came too late.</summary>
    private bool m_isOwed;

    /// <summary>It waits until home shows it, whatever is unpacked before.</summary>
    private bool IsWaiting => m_isOwed && m_content != Asked;

    /// <summary>Something is asked for that is to be unpacked.</summary>
    public void Expect()
    {
        if (m_content.Length == 0 || (m_isOwed && !IsWaiting))
        {
            Keep(Asked);
        }
    }

    /// <summary>It has come; null when there was nothing.</summary>
    /// <param name="content">What has come.</param>
    /// <param name="isLate">Nobody waits for it any more: home shows it.</param>
    public void Take(ContentReceived? content, bool isLate = false)
    {
        if (IsWaiting && !isLate)
        {
            return;
        }
        if (content?.Record is { } record)
        {
            Keep(Convert.ToBase64String(record.encode()));
            m_isOwed = isLate;
        }
        else
        {
            Forget();
        }
    }

    /// <summary>The player has seen it.</summary>
    public void Forget()
    {
        if (m_content.Length > 0 && !m_isOwed)
        {
            m_content = "";
            QXPropertyStore.SaveDelayed();
        }
    }

    /// <summary>What the player has got and not seen because the game ended or it came late; null for nothing. What had not come by then comes with the login.</summary>
    public ContentReceived? TakeOwed()
    {
        if (!m_isOwed || RESTClient.IsOffline || AccountManager.Instance is not { IsPlaying: true })
        {
            return null;
        }
        m_isOwed = false;
        ContentReceived? content = m_content != Asked ? new ContentReceived(Read(m_content)) : PlayerStateManager.Instance!.LocalPlayerState.LastUnpacked is { } update ? new ContentReceived(update) : null;
        if (content is { GatchaCardDeltas.Count: > 0 })
        {
            return content;
        }
        Forget();
        return null;
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private static LastChest? Read(string text)
    {
        try
        {
            return LastChest.decode(Convert.FromBase64String(text));
        }
        catch (Exception damage) when (damage is FormatException or IndexOutOfRangeException)
        {
            QXOutput.LogError($"What the player has not seen yet cannot be read: {damage.Message}");
            return null;
        }
    }

    private void Keep(string content)
    {
        if (m_content != content || m_isOwed)
        {
            (m_content, m_isOwed) = (content, false);
            QXPropertyStore.SaveImmediate();
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_content = properties.AsString(Key);
        m_isOwed = m_content.Length > 0;
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(Key, m_content);
}
