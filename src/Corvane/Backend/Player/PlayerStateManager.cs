namespace Corvane.Backend.Player;

/// <summary>Holds the state of the player who is logged in.</summary>
[ExecutionOrder(-200)]
public sealed class PlayerStateManager : ComponentSingleton<PlayerStateManager>
{
    public PlayerState LocalPlayerState { get; private set; } = new(new StateServerApi.PlayerState());

    /// <summary>Takes the state that came with a login.</summary>
    public void RefreshFromAccountState(StateServerApi.PlayerState state) => LocalPlayerState = new PlayerState(state);
}
