using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Corvane.Race.Presentation;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>Celebrates a new level: the old number turns into it. Its box opens at home when the player goes on.</summary>
public sealed class LevelUpDialog : GuiPageContent<LevelUpDialogParameters>
{
    private const float SecondsBeforeTurn = 0.5f;
    private const float SecondsToTurn = 0.24f;
    private const float SecondsToFill = 0.6f;

    private readonly Transform m_levelText = null!;
    private readonly AudioClip m_fanfare = null!;
    private readonly MusicVolumeController m_music = null!;
    private readonly ViewGlimletSlot m_previousGlimletSlot = null!;
    private readonly ViewGlimletSlot m_currentGlimletSlot = null!;

    public Bindable<int> Level { get; } = new();

    public Bindable<float> XPShare { get; } = new();

    public Bindable<string> XPProgress { get; } = new("");

    public Bindable<bool> HasReward { get; } = new();

    public Bindable<Sprite?> RewardIcon { get; } = new();

    public Bindable<string> RewardName { get; } = new("");

    /// <summary>A place for power-ups takes rarer ones now.</summary>
    public Bindable<bool> GlimletSlotsUpgraded { get; } = new();

    /// <summary>From which rarity on to which one.</summary>
    public Bindable<string> UpgradeText { get; } = new("");

    protected override void OnShow(LevelUpDialogParameters parameters)
    {
        (Level.Value, XPShare.Value, XPProgress.Value) = (parameters.PreviousLevel, 0, "");
        ChestTypeDefinition? reward = ChestDefinitions.GetChestTypeDefinition(PlayerDataManager.GetLevelDefinition(parameters.CurrentLevel)?.Reward ?? 0);
        (HasReward.Value, RewardIcon.Value, RewardName.Value) = (reward is not null, reward?.ChestClosedIcon, reward?.Name ?? "");
        ShowBetterPlace(parameters);
        StartRoutine(CurveSteps.Run(SecondsBeforeTurn, _ => { }, () => Turn(parameters.CurrentLevel)));
    }

    private void ShowBetterPlace(LevelUpDialogParameters levels)
    {
        GlimletSlotRarityLookup? place = GlimletSlotRarityLookup.FindBetter(levels.PreviousLevel, levels.CurrentLevel);
        GlimletSlotsUpgraded.Value = place is not null;
        if (place is not null)
        {
            (Rarities before, Rarities now) = (place.GetSlotRarity(levels.PreviousLevel), place.GetSlotRarity(levels.CurrentLevel));
            m_previousGlimletSlot.Refresh(new ViewGlimletSlotParameters(before));
            m_currentGlimletSlot.Refresh(new ViewGlimletSlotParameters(now));
            UpgradeText.Value = StringTable.GetString("TIP_LEVEL_PLACE", RarityDefinition.Get(before)!.Name, RarityDefinition.Get(now)!.Name);
        }
    }

    private void Turn(int level)
    {
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(m_fanfare);
        m_music.ChangeVolumeOfMusic();
        Level.Value = level;
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        int needed = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(level);
        bool isLatest = player.GetResourceAmount(Tarvo.Enums.Resources.Level) == level;
        int reached = isLatest ? player.GetResourceAmount(Tarvo.Enums.Resources.XP) : needed;
        float fill = needed == 0 ? 1 : (float)reached / needed;
        StartRoutine(CurveSteps.Glide(SecondsToFill, share => XPShare.Value = fill * share));
        XPProgress.Value = needed == 0 ? StringTable.GetString(Strings.LABEL_MAX) : StringTable.GetString(Strings.LABEL_X_OF_Y_XP, reached, needed);
        StartRoutine(CurveSteps.Glide(SecondsToTurn, share => m_levelText.LocalScale = new Vector3(float.Lerp(1.6f, 1, EaseUtilities.OutBack(share)))));
    }
}
