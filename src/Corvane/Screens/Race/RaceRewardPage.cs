using System.Collections;
using System.Globalization;
using Corvane.Data;
using Corvane.Data.PowerUps;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows what a race has brought: trophies and rings count up in turn, then coins and experience unless the results have told them. A box that was won waits for the player, who sends it to its place.</summary>
public sealed class RaceRewardPage : GuiPageContent<RaceRewardPageParameters>
{
    private const float SecondsPerStep = 0.45f;

    /// <summary>Ticks while one number counts up.</summary>
    private const int Ticks = 6;

    /// <summary>Semitones by which the ticks of one number are higher than those of the first: C, D, E, G.</summary>
    private static readonly int[] s_tunes = [0, 2, 4, 7];

    private static readonly Colour s_gain = Colour.Parse("#0C2C36");
    private static readonly Colour s_loss = Colour.Parse("#F0334F");
    private static readonly Colour s_moreTrophies = Colour.Parse("#FFF0B8");
    private static readonly Colour s_fewerTrophies = Colour.Parse("#FF9AA8");

    private readonly RacePosition m_placementText = null!;
    private readonly RectTransform m_victoryChestRoot = null!;
    private readonly BonusChestsWidget m_chestWidget = null!;
    private readonly ChestTypeDefinitionView m_victoryChestView = null!;
    private readonly PlayerPace m_pace = new();
    private RaceRewardPageParameters m_reward = null!;
    private Routine? m_count;

    /// <summary>How many numbers count up.</summary>
    private int m_steps;

    /// <summary>The player goes on, and the box is sent to its place on the way.</summary>
    private bool m_isLeaving;

    /// <summary>The box that was won has not been sent to its place yet.</summary>
    private bool m_isChestHere;
    private TierDefinition m_tier = null!;
    private TierDefinition? m_nextTier;

    public Bindable<Sprite?> DriverPicture { get; } = new();

    /// <summary>The player was first across the line.</summary>
    public Bindable<bool> HasWon { get; } = new();

    public Bindable<string> TrophyChangeAmount { get; } = new("");

    public Bindable<Colour> TrophyChangeColour { get; } = new(s_gain);

    public Bindable<string> TrophiesToNextTier { get; } = new("");

    public Bindable<string> TrophyProgress { get; } = new("");

    /// <summary>The shares of the trophies for the next league before and after the race.</summary>
    public Bindable<float> TierShare { get; } = new();

    public Bindable<float> TierShareAfter { get; } = new();

    public Bindable<Colour> TierChangeColour { get; } = new(s_moreTrophies);

    public Bindable<Sprite?> TierIcon { get; } = new();

    public Bindable<Sprite?> NextTierIcon { get; } = new();

    public Bindable<string> Rings { get; } = new("");

    /// <summary>Coins and experience stand beside the rings.</summary>
    public Bindable<bool> ShowsGains { get; } = new();

    public Bindable<string> Coins { get; } = new("");

    public Bindable<string> XP { get; } = new("");

    public Bindable<float> LevelShare { get; } = new();

    public Bindable<float> LevelShareAfter { get; } = new();

    public Bindable<bool> HasVictoryChest { get; } = new();

    /// <summary>The box that was won waits for a tap.</summary>
    public Bindable<bool> IsChestAwaitingTap { get; } = new();

    /// <summary>The card that somebody has found who has won no box.</summary>
    public Bindable<bool> HasFind { get; } = new();

    public Bindable<Sprite?> FindIcon { get; } = new();

    /// <summary>What there is to say about boxes: the one that was won, or why there is none.</summary>
    public Bindable<string> ChestString { get; } = new("");

    /// <summary>Sends the box to its place.</summary>
    public void Action_ChestRecievedTap() => m_pace.Press();

    /// <summary>Ends the counting, or leaves the page when there is none, also because it has failed. A box that still waits goes to its place first.</summary>
    public void Action_Continue()
    {
        if (m_count is { IsDone: false })
        {
            m_isLeaving = m_reward.FullResultsShown;
            m_pace.Press();
        }
        else
        {
            ParentPage.Close();
        }
    }

    public override void OnBack() => Action_Continue();

    /// <summary>Back from a box that was opened here, the page still shows everything.</summary>
    protected override void OnShow(RaceRewardPageParameters parameters)
    {
        m_isLeaving = false;
        if (parameters.FullResultsShown)
        {
            m_count = StartRoutine(SendChest());
            return;
        }
        m_reward = parameters;
        (ShowsGains.Value, m_steps) = parameters.ShowsGains ? (true, 4) : (false, 2);
        DriverPicture.Value = KartPortraits.GetFromLeft(parameters.Character);
        m_placementText.Show(parameters.Position + 1);
        HasWon.Value = parameters.Position == 0;
        m_tier = TiersManager.GetTierForTrophyAmount(parameters.After.Trophies)!;
        m_nextTier = TiersManager.SortedTiers.FirstOrDefault(tier => tier.TierIndex == m_tier.TierIndex + 1);
        (TierIcon.Value, NextTierIcon.Value) = (m_tier.TierBadgeWreath, m_nextTier?.TierBadgeWreath);
        ShowChest();
        ShowAt(0);
        m_count = StartRoutine(CountUp());
    }

    private static string Signed(int number) => number.ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);

    private static float LevelShareOf(PlayerProgress progress) =>
        PlayerLevelDefinition.Get(progress.Level) is { RequiredXPToLevelUp: > 0 and int required } ? Maths.Clamp01((float)progress.XP / required) : 1;

    private void ShowChest()
    {
        bool hasChest = m_reward.VictoryChestSlot != 0;
        HasVictoryChest.Value = m_isChestHere = hasChest;
        IsChestAwaitingTap.Value = false;
        GlimletDefinition? found = hasChest || m_reward.Found is not { GatchaCardType: GachaCardType.Glimlet } card ? null : GlimletDefinition.Get((Glimlet)card.Target);
        (HasFind.Value, FindIcon.Value) = (found is not null, found?.Icon);
        m_victoryChestRoot.SceneObject.SetActive(false);
        if (hasChest)
        {
            m_victoryChestView.SetUp(ChestsManager.GetChest(m_reward.VictoryChestSlot)?.Type ?? 0, showOpenVisuals: false);
            ChestString.Value = m_victoryChestView.ChestName;
            m_chestWidget.MarkChestSlotAsHidden(m_reward.VictoryChestSlot);
            return;
        }
        if (found is not null)
        {
            ChestString.Value = StringTable.GetString("LABEL_FOUND_CARD", found.Name);
            return;
        }
        ChestString.Value = StringTable.GetString(
            ChestsManager.IsVictoryChestLimitReached() ? Strings.LABEL_CHEST_LIMIT_REACHED : m_reward.IsRowFull ? Strings.LABEL_CHEST_ROW_FULL : Strings.LABEL_CHEST_FOR_WINNERS);
    }

    private IEnumerator CountUp()
    {
        var ticks = new CountingTicks(m_steps * Ticks);
        yield return m_pace.Move(SecondsPerStep * m_steps, time =>
        {
            ShowAt(time);
            int step = (int)(time * m_steps);
            if (Counts(step))
            {
                ticks.Reach(time, s_tunes[step]);
            }
        });
        m_reward.FullResultsShown = true;
        yield return SendChest();
    }

    private IEnumerator SendChest()
    {
        if (!m_isChestHere)
        {
            yield break;
        }
        IsChestAwaitingTap.Value = true;
        yield return m_pace.Wait();
        if (m_chestWidget.GetPositionOfChestSlot(m_reward.VictoryChestSlot) is { } place)
        {
            m_victoryChestRoot.SceneObject.SetActive(true);
            yield return m_pace.Move(m_isLeaving ? SecondsPerStep / 2 : SecondsPerStep, time =>
            {
                float way = EaseUtilities.InOutSinusoidal(time);
                m_victoryChestRoot.Position = Vector3.Lerp(m_victoryChestView.Transform.Position, place, way);
                m_victoryChestRoot.LocalScale = new Vector3(float.Lerp(1, 0.5f, way));
            });
        }
        m_isChestHere = IsChestAwaitingTap.Value = false;
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.ChallengesCollectButton);
        m_victoryChestRoot.SceneObject.SetActive(false);
        m_chestWidget.MarkChestSlotAsVisible(m_reward.VictoryChestSlot);
        if (m_isLeaving)
        {
            ParentPage.Close();
        }
    }

    /// <summary>Whether a number changes in a step: trophies, rings, coins, experience.</summary>
    private bool Counts(int step) => step switch
    {
        0 => m_reward.After.Trophies != m_reward.Before.Trophies,
        1 => m_reward.Rings != 0,
        2 => m_reward.After.Coins != m_reward.Before.Coins,
        3 => m_reward.After.XPSince(m_reward.Before) != 0,
        _ => false,
    };

    /// <summary>Shows a moment between 0, when nothing is counted, and 1, when everything is.</summary>
    private void ShowAt(float time)
    {
        (PlayerProgress before, PlayerProgress after) = (m_reward.Before, m_reward.After);
        ShowTrophies(Step(0));
        Rings.Value = Signed((int)(m_reward.Rings * Step(1)));
        Coins.Value = Signed((int)((after.Coins - before.Coins) * Step(2)));
        XP.Value = Signed((int)(after.XPSince(before) * Step(3)));
        (LevelShare.Value, LevelShareAfter.Value) = (after.Level == before.Level ? LevelShareOf(before) : 0, LevelShareOf(after) * Step(3));

        float Step(int index) => Maths.Clamp01((time * m_steps) - index);
    }

    private void ShowTrophies(float share)
    {
        int change = m_reward.After.Trophies - m_reward.Before.Trophies, now = m_reward.Before.Trophies + (int)(change * share);
        TrophyChangeAmount.Value = Signed((int)(change * share));
        (TrophyChangeColour.Value, TierChangeColour.Value) = change < 0 ? (s_loss, s_fewerTrophies) : (s_gain, s_moreTrophies);
        (TierShare.Value, TierShareAfter.Value) = (ShareOf(Math.Min(m_reward.Before.Trophies, now)), ShareOf(Math.Max(m_reward.Before.Trophies, now)));
        TrophyProgress.Value = m_nextTier is null ? Number(now) : StringTable.GetString(Strings.LABEL_X_OF_Y, Number(now), Number(m_nextTier.EntryTrophies));
        TrophiesToNextTier.Value = m_nextTier is null ? m_tier.NameString : StringTable.GetString(Strings.LABEL_TROPHIES_TO_TIER, Number(Math.Max(0, m_nextTier.EntryTrophies - now)), m_nextTier.NameString);

        float ShareOf(int trophies) => m_nextTier is null ? 1 : Maths.Clamp01((float)trophies / m_nextTier.EntryTrophies);

        static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
    }
}
