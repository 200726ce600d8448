using Corvane.Backend.Player;
using Corvane.Meta.Progress;

namespace Corvane.Screens.Seasons;

/// <summary>What adorns the badge of the player's league: the wreath of those who take part in the season.</summary>
public sealed class ViewTierDefinitionBanner : Component
{
    /// <summary>The player takes part, and has been told so.</summary>
    public Bindable<bool> CanShowSeasonActivated { get; } = new();

    protected override void OnEnable()
    {
        PlayerStateManager.Instance!.LocalPlayerStateUpdated += OnPlayerChanged;
        QXEventDispatch.RegisterInterest("OnSeasonStartAcknowledged", this);
        Refresh();
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        if (PlayerStateManager.Instance.OrNull() is { } players)
        {
            players.LocalPlayerStateUpdated -= OnPlayerChanged;
        }
    }

    private void OnPlayerChanged(LocalPlayerState player) => Refresh();

    private void Event_OnSeasonStartAcknowledged() => Refresh();

    private void Refresh() => CanShowSeasonActivated.Value = SeasonManager.HasPlayerEnteredSeason && !SeasonNews.IsStartUntold;
}
