using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Home;

/// <summary>The player at a glance: face, name, level with the way to the next one, league and trophies.</summary>
public sealed class HomePlayerView : Component
{
    private readonly EngineEvent m_onExperienceRises = new();
    private bool m_isRising;
    private (int Level, int XP, int Trophies, Tiers Tier) m_shown;

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    public Bindable<int> Level { get; } = new();

    public Bindable<float> LevelShare { get; } = new();

    public Bindable<string> LevelProgress { get; } = new("");

    public Bindable<Sprite?> TierBadge { get; } = new();

    public Bindable<string> Trophies { get; } = new("");

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    public void Action_ShowProfile() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);

    /// <summary>Leads to the ladder of leagues. Without a server there is only the player's own to tell about.</summary>
    public void Action_ShowLeague()
    {
        if (!AppFlow.Offline)
        {
            MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutHorizontal, MenuPageIdentifier.tiers_page);
        }
        else if (TiersManager.CurrentTierDefinition is { } tier)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.tier_details, new TierDetailsDialogParameters(tier));
        }
    }

    protected override void OnEnable()
    {
        PlayerStateManager.Instance!.LocalPlayerStateUpdated += ShowPlayer;
        ShowPlayer(Player);
        m_shown = default;
        Update();
    }

    protected override void OnDisable()
    {
        if (PlayerStateManager.Instance.OrNull() is { } manager)
        {
            manager.LocalPlayerStateUpdated -= ShowPlayer;
        }
    }

    /// <summary>Experience runs up by itself after a race, so that the numbers are looked at in each frame.</summary>
    protected override void Update()
    {
        PlayerXPManager experience = PlayerXPManager.Instance!;
        var now = (experience.VisibleLevel, experience.VisibleXP, Player.GetResourceAmount(Resource.Trophies), TiersManager.CurrentTier);
        if (experience.IsRising != m_isRising)
        {
            m_isRising = experience.IsRising;
            if (m_isRising)
            {
                m_onExperienceRises.Invoke();
            }
        }
        if (now != m_shown)
        {
            m_shown = now;
            Show();
        }
    }

    /// <summary>The player can take another name in the profile, which lies over home, and may have chosen another driver on another device.</summary>
    private void ShowPlayer(LocalPlayerState player) => (PlayerName.Value, Face.Value) = (player.PlayerName, DriverPortraits.GetFace(CharactersManager.Instance!.GetCurrentCharacter()));

    private void Show()
    {
        int needed = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(m_shown.Level);
        Level.Value = m_shown.Level;
        LevelShare.Value = needed == 0 ? 1 : (float)m_shown.XP / needed;
        LevelProgress.Value = needed == 0 ? StringTable.GetString(Strings.LABEL_MAX) : StringTable.GetString(Strings.LABEL_X_OF_Y, m_shown.XP, needed);
        TierBadge.Value = TierDefinition.Get(m_shown.Tier)?.TierBadgeWreath;
        Trophies.Value = m_shown.Trophies.ToString("n0", CultureInfo.CurrentCulture);
    }
}
