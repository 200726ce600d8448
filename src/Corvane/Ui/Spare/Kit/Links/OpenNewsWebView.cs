/*
 * Looks up the news address in the string table, hands it to LinkDialog and stores the time of
 * opening. The time lives in the property store, whose load and save handlers are registered only
 * while this is enabled.
 */
using Corvane.Localisation;

namespace Corvane.Ui.Kit;

/// <summary>Opens the page with the game's news, if there is one, and remembers when the player last did.</summary>
public sealed class OpenNewsWebView : Component
{
    private const string LastOpenedKey = "newsfeedLastOpened";

    /// <summary>In Unix seconds; 0 for never.</summary>
    public long LastOpenedTime { get; private set; }

    public void OpenWebView()
    {
        // A missing or empty address ends it here, so the stored time stays as it was.
        if (StringTable.GetString("URI_NEWSFEED_PROD") is not { Length: > 0 } address)
        {
            return;
        }
        LinkDialog.OpenOrShow(address);
        // Must be set before saving, since the save handler writes this value.
        LastOpenedTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
        QXPropertyStore.SaveImmediate();
    }

    protected override void OnEnable() => QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    protected override void OnDisable() => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => LastOpenedTime = properties.AsLong(LastOpenedKey);

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        // Never opened, so no entry is written.
        if (LastOpenedTime != 0)
        {
            properties.AddProperty(LastOpenedKey, LastOpenedTime);
        }
    }
}
