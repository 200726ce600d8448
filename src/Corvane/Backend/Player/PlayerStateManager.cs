using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>Holds the state of the player who is logged in. What the player put together without a server stays on this device.</summary>
public sealed class PlayerStateManager : ComponentSingleton<PlayerStateManager>
{
    private const string LoadoutsKey = "PlayerStateLoadouts";

    public PlayerState LocalPlayerState { get; private set; } = new(new Record());

    /// <summary>Takes the state that came with a login.</summary>
    public void RefreshFromAccountState(Record state) => LocalPlayerState = new PlayerState(state);

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddLoadHandler(OnPropertyStoreLoad);
        QXPropertyStore.AddSaveHandler(OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveLoadHandler(OnPropertyStoreLoad);
        QXPropertyStore.RemoveSaveHandler(OnPropertyStoreSave);
        base.OnDestroy();
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        if (properties.GetProperty(LoadoutsKey)?.Value is not { Length: > 0 } text)
        {
            return;
        }
        try
        {
            Record saved = Record.decode(Convert.FromBase64String(text));
            LocalPlayerState.RepopulateCharacterLoadouts(saved.CharacterLoadouts ?? []);
            LocalPlayerState.RepopulateGlimletLoadouts(saved.GlimletLoadouts ?? []);
        }
        catch (Exception failure) when (failure is FormatException or IndexOutOfRangeException)
        {
            QXOutput.LogError($"The teams that were put together cannot be read: {failure.Message}");
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(LoadoutsKey, Convert.ToBase64String(LocalPlayerState.GetLoadouts().encode()));
}
