namespace Corvane.Screens.Garage;

/// <summary>Somebody else's team.</summary>
public sealed class ViewRemoteCharacterLoadout : ViewLoadout<ViewRemoteCharacterLoadoutParameters, ViewRemoteCharacterState>
{
    protected override void OnSetup(ViewRemoteCharacterLoadoutParameters parameters) =>
        Show([.. parameters.Characters.Take(parameters.SoloMode ? 1 : int.MaxValue).Select(driver => new ViewRemoteCharacterStateParameters(parameters.PlayerState.GetCharacterState(driver)))]);
}
