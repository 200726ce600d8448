using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using StateServerApi;

namespace Corvane.Meta.Economy;

/// <summary>Remembers on this device that the player gets something to unpack. When the game ends before that was seen, the next start shows it.</summary>
public sealed class UnseenContent : ComponentSingleton<UnseenContent>
{
    private const string Key = "UnseenContent";

    /// <summary>What the player had unpacked last before; null while everything has been seen.</summary>
    private string? m_before;

    /// <summary>The game has ended since.</summary>
    private bool m_isOwed;

    private static LastChest? Latest => PlayerStateManager.Instance!.LocalPlayerState.LastChest;

    /// <summary>Only a state that has come from the server tells what was unpacked last.</summary>
    private static bool IsKnown => !RESTClient.IsOffline && AccountManager.Instance is { IsPlaying: true };

    /// <summary>Something is asked for that is to be unpacked.</summary>
    public void Expect()
    {
        if (IsKnown && (m_before is null || m_isOwed))
        {
            (m_before, m_isOwed) = (Describe(Latest), false);
            QXPropertyStore.SaveImmediate();
        }
    }

    /// <summary>The player has seen it, or nothing came.</summary>
    public void Forget()
    {
        if (m_before is not null && !m_isOwed)
        {
            m_before = null;
            QXPropertyStore.SaveDelayed();
        }
    }

    /// <summary>What the player has got and not seen because the game ended; null for nothing.</summary>
    public ContentReceived? TakeOwed()
    {
        if (!m_isOwed || !IsKnown || Latest is not { } content)
        {
            return null;
        }
        m_isOwed = false;
        if (Describe(content) != m_before)
        {
            return new ContentReceived(content);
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

    private static string Describe(LastChest? content) => content is null ? "nothing" : Convert.ToBase64String(content.encode());

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_before = properties.AsString(Key) is { Length: > 0 } before ? before : null;
        m_isOwed = m_before is not null;
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(Key, m_before ?? "");
}
