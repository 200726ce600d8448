using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Profile;

/// <summary>The player of this device, with what there is to spend. It stays current while it is seen; an <see cref="Ui.Binding.IntCounter"/> lets its numbers run.</summary>
public sealed class LocalViewPlayer : ViewPlayer
{
    public Bindable<int> SoftCurrencyA { get; } = new();

    public Bindable<int> HardCurrencyA { get; } = new();

    protected override void OnEnable()
    {
        PlayerStateManager.Instance!.LocalPlayerStateUpdated += Show;
        Show(PlayerStateManager.Instance.LocalPlayerState);
    }

    protected override void OnDisable()
    {
        if (PlayerStateManager.Instance.OrNull() is { } manager)
        {
            manager.LocalPlayerStateUpdated -= Show;
        }
    }

    protected override void OnSetup(ViewPlayerParameters parameters)
    {
        base.OnSetup(parameters);
        (SoftCurrencyA.Value, HardCurrencyA.Value) = (ResourceManager.GetVisibleResource(Resource.SoftCurrencyA), ResourceManager.GetVisibleResource(Resource.HardCurrencyA));
    }

    private void Show(LocalPlayerState player) => Refresh(new ViewPlayerParameters(player));
}
