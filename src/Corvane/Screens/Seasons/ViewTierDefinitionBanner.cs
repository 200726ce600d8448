using System.Collections;
using Corvane.Backend.Player;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>What adorns the badge of the player's league: the wreath of those who take part in the season.</summary>
public sealed class ViewTierDefinitionBanner : Component
{
    /// <summary>When the first of what flies arrives.</summary>
    private const float SecondsToFly = 0.8f;

    private readonly MovingParticleTrigger m_startFlies = null!;

    /// <summary>The player has read of the season, and its start is on the way to the badge.</summary>
    private bool m_isStartFlying;

    /// <summary>The player takes part, and has been told so.</summary>
    public Bindable<bool> CanShowSeasonActivated { get; } = new();

    protected override void OnEnable()
    {
        PlayerStateManager.Instance!.LocalPlayerStateUpdated += OnPlayerChanged;
        QXEventDispatch.RegisterInterest(EventNames.OnSeasonStartAcknowledged, this);
        m_isStartFlying = false;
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

    private void Event_OnSeasonStartAcknowledged()
    {
        if (!m_isStartFlying)
        {
            StartRoutine(LetStartFly());
        }
    }

    /// <summary>It flies once nothing lies over home any more, and the wreath grows where it arrives.</summary>
    private IEnumerator LetStartFly()
    {
        m_isStartFlying = true;
        while (MenuSystem.Instance.CurrentPage is not { IsUsable: true })
        {
            yield return null;
        }
        if (SeasonManager.HasPlayerEnteredSeason)
        {
            m_startFlies.SpawnParticles();
            yield return new WaitForRealSeconds(SecondsToFly);
        }
        m_isStartFlying = false;
        Refresh();
    }

    /// <summary>News of the player may come while the season is still being told.</summary>
    private void Refresh() => CanShowSeasonActivated.Value =
        SeasonManager.HasPlayerEnteredSeason && !SeasonNews.IsStartUntold && !m_isStartFlying && !DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.season_started);
}
