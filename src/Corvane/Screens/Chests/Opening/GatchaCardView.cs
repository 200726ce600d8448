using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows something that the player got: what it is, how much of it, and how far it brings what the player has.</summary>
public sealed class GatchaCardView : ViewBase<GatchaCardViewParameters>
{
    private static readonly Colour s_progressing = Colour.Parse("#16C2CF");
    private static readonly Colour s_full = Colour.Parse("#2BBB68");

    private readonly QXPop? m_popper;

    /// <summary>So long it takes to fill a whole bar.</summary>
    private readonly float m_timeToCountUpInSeconds = 1;
    private GatchaCardDelta m_card;
    private int m_stillToCome;
    private GlimletState? m_glimletState;

    /// <summary>How many there were before, how many the next level takes, and how many there are now.</summary>
    private int m_oldAmount;
    private int m_totalNeeded;
    private int m_currentAmount;

    /// <summary>The count leads to a new power-up, and not yet on to its next level.</summary>
    private bool m_isUnlocking;

    /// <summary>How many were shown last.</summary>
    private int m_lastKnownDisplayedCount;

    public Bindable<string> CardName { get; } = new("");

    /// <summary>What kind of thing it is, if the name leaves that open.</summary>
    public Bindable<string> SubName { get; } = new("");

    /// <summary>How rare it is.</summary>
    public Bindable<string> Rarity { get; } = new("");

    /// <summary>How much came, or that it is new.</summary>
    public Bindable<string> AmountString { get; } = new("");

    /// <summary>The kind and the level of a power-up, or how much there is of everything else.</summary>
    public Bindable<string> LevelString { get; } = new("");

    /// <summary>What is missing for the next level.</summary>
    public Bindable<string> RemainingString { get; } = new("");

    public Bindable<Sprite?> GatchaIcon { get; } = new();

    /// <summary>The marks of the rarity; null for what has none.</summary>
    public Bindable<Sprite?> Frame { get; } = new();

    public Bindable<bool> HasRarity { get; } = new();

    public Bindable<Colour> IconBackground { get; } = new(Colour.White);

    public Bindable<Colour> RarityColour { get; } = new(Colour.White);

    /// <summary>The colours of the name, and of what stands below it.</summary>
    public Bindable<Colour> TitleColour { get; } = new();

    public Bindable<Colour> SubtitleColour { get; } = new();

    /// <summary>It is a power-up with levels, which a bar shows.</summary>
    public Bindable<bool> IsGlimlet { get; } = new();

    /// <summary>It is experience, which has a counter of its own while it comes.</summary>
    public Bindable<bool> IsExperience { get; } = new();

    /// <summary>The card has brought a power-up that the player did not have.</summary>
    public Bindable<bool> IsNew { get; } = new();

    /// <summary>The count has just unlocked it.</summary>
    public Bindable<bool> IsJustUnlocked { get; } = new();

    /// <summary>The share of the bar that was full before, and that is full now.</summary>
    public Bindable<float> ProgressBarFill { get; } = new();

    public Bindable<float> ProgressBarFillAfter { get; } = new();

    public Bindable<string> ProgressString { get; } = new(" ");

    public Bindable<Colour> ProgressBarColour { get; } = new(s_progressing);

    /// <summary>The count has unlocked a power-up, and there are more cards of it, which count towards its next level.</summary>
    public bool HasMore => m_isUnlocking && m_currentAmount > 0;

    /// <summary>How long the cards of a power-up are counted: as long as their part of the bar is. At the highest level nothing is counted.</summary>
    public float SecondsToCount => m_timeToCountUpInSeconds * (m_isUnlocking ? 1 : m_totalNeeded > 0 ? (float)(m_currentAmount - m_oldAmount) / m_totalNeeded : 0);

    /// <summary>Lets the number jump.</summary>
    public void Pop() => m_popper.OrNull()?.Pop();

    /// <summary>The box has come a second time: the amount counts up from what it was.</summary>
    public void CountToMultipliedValues(int before)
    {
        if (!IsNew && before < m_card.AmountDelta)
        {
            StartRoutine(CurveSteps.Glide(m_timeToCountUpInSeconds, share => AmountString.Value = Plus(before + (int)((m_card.AmountDelta - before) * share))));
        }
    }

    /// <summary>The count is over.</summary>
    public void EndCount()
    {
        IsJustUnlocked.Value = m_isUnlocking;
        Pop();
    }

    /// <summary>Shows what there was before the card came.</summary>
    public void BeginCount()
    {
        m_isUnlocking = IsGlimlet && IsNew;
        m_lastKnownDisplayedCount = m_oldAmount;
        ShowCount(0);
    }

    /// <summary>The power-up has reached its next level: the cards that are left count from nothing towards the one after it.</summary>
    public void BeginNextLevel()
    {
        GlimletState state = m_glimletState!;
        (m_oldAmount, m_currentAmount, m_totalNeeded) = (0, state.Glimlet.Amount, state.CardsRequiredForLevel);
        (m_isUnlocking, m_lastKnownDisplayedCount) = (false, 0);
        IsJustUnlocked.Value = false;
        IsJustUnlocked.Value = true;                                        // paper rains anew
        ShowRemaining(state, m_currentAmount);
        ShowCount(0);
    }

    /// <summary>From here on the cards are counted that are left once a power-up is unlocked.</summary>
    public void TurnToRest() => m_isUnlocking = false;

    /// <summary>Shows a moment of the count from what there was, at 0, to what there is, at 1.</summary>
    public void ShowCount(float share)
    {
        int amount = m_oldAmount + (int)((m_currentAmount - m_oldAmount) * share);
        if (m_glimletState is not { } state)
        {
            LevelString.Value = IsNew ? "" : Number(amount);
            return;
        }
        if (amount > m_lastKnownDisplayedCount)
        {
            m_lastKnownDisplayedCount = amount;
            Pop();
        }
        bool isFull = share >= 1 && (m_isUnlocking || state.IsMaxLevel || amount >= m_totalNeeded);
        LevelString.Value = DescribeLevel(m_isUnlocking && share < 1 ? 0 : state.Glimlet.Level);
        ProgressBarColour.Value = isFull ? s_full : s_progressing;
        ProgressBarFill.Value = isFull ? 1 : ShareOf(m_oldAmount);
        ProgressBarFillAfter.Value = m_isUnlocking ? share : ShareOf(amount);
        ProgressString.Value = isFull ? StringTable.GetString(m_isUnlocking ? Strings.LABEL_CARD_UNLOCKED : state.IsMaxLevel ? Strings.LABEL_MAX : Strings.LABEL_CARD_UPGRADE)
            : m_isUnlocking ? " " : StringTable.GetString(Strings.LABEL_X_OF_Y, Number(amount), Number(m_totalNeeded));
    }

    protected override void OnSetup(GatchaCardViewParameters parameters)
    {
        (m_card, m_stillToCome, m_glimletState) = (parameters.GatchaCardDelta, parameters.StillToCome, null);
        IsNew.Value = IsJustUnlocked.Value = m_isUnlocking = false;
        RemainingString.Value = "";
        AmountString.Value = Plus(m_card.AmountDelta);
        switch (m_card.GatchaCardType)
        {
            case GachaCardType.Glimlet:
                ShowGlimlet(GlimletManager.GetGlimletState((Glimlet)m_card.Target));
                break;
            case GachaCardType.SoftCurrencyA or GachaCardType.HardCurrencyA or GachaCardType.XP:
                ShowResource((Tarvo.Enums.Resources)m_card.Target);
                break;
            default:
                ShowProfileItem((ProfileItem)m_card.Target);
                break;
        }
        (IsGlimlet.Value, IsExperience.Value) = (m_glimletState is not null, m_card.GatchaCardType == GachaCardType.XP);
        m_lastKnownDisplayedCount = m_currentAmount;
        ShowRarity(RarityDefinition.Get(m_card.Rarity)!);
        ShowCount(1);
    }

    private static string Number(int amount) => amount.ToString("n0", CultureInfo.CurrentCulture);

    private string DescribeLevel(int level) => StringTable.GetString("LABEL_ONE_AND_OTHER", SubName.Value, StringTable.GetString(Strings.LABEL_LEVEL, level));

    private static string Plus(int amount) => StringTable.GetString(Strings.LABEL_FORMAT_PLUS, Number(amount));

    private float ShareOf(int amount) => m_totalNeeded > 0 ? Maths.Clamp01((float)amount / m_totalNeeded) : 1;

    /// <summary>The first card unlocks a power-up and is gone with that.</summary>
    private void ShowGlimlet(GlimletState state)
    {
        GlimletDefinition definition = state.GlimletDefinition!;
        PlayerStash stash = state.Glimlet;
        int amount = stash.Amount - m_stillToCome;
        m_glimletState = state;
        (CardName.Value, SubName.Value, GatchaIcon.Value) = (definition.Name, definition.SubTitle, definition.Icon);
        IsNew.Value = stash.Level == 1 && amount < m_card.AmountDelta;
        m_isUnlocking = IsNew && amount == 0;
        (m_oldAmount, m_currentAmount, m_totalNeeded) = (Math.Max(0, amount - m_card.AmountDelta), amount, state.CardsRequiredForLevel);
        if (IsNew)
        {
            AmountString.Value = StringTable.GetString(Strings.LABEL_CARD_NEW);
        }
        ShowRemaining(state, amount);
    }

    private void ShowRemaining(GlimletState state, int amount) => RemainingString.Value = !state.IsMaxLevel && amount < m_totalNeeded
        ? StringTable.GetString(Strings.LABEL_CARDS_TO_LEVEL, m_totalNeeded - amount, state.Glimlet.Level + 1) : "";

    private void ShowResource(Tarvo.Enums.Resources resource)
    {
        ResourceDefinition? definition = ResourceDefinition.Get(resource);
        (CardName.Value, GatchaIcon.Value) = (definition?.Name ?? "", definition?.ThumbImageSprite);
        m_currentAmount = ResourceManager.GetResource(resource) - m_stillToCome;
        m_oldAmount = Math.Max(0, m_currentAmount - m_card.AmountDelta);
    }

    private void ShowProfileItem(ProfileItem item)
    {
        IProfileItemDefinition definition = ProfileItemDefinition.Get(item);
        (CardName.Value, GatchaIcon.Value) = (StringTable.GetString(definition.Name), definition.Picture.Asset<Sprite>());
        IsNew.Value = true;
        AmountString.Value = StringTable.GetString(Strings.LABEL_CARD_NEW);
    }

    private void ShowRarity(RarityDefinition rarity)
    {
        bool hasRarity = m_card.GatchaCardType is not (GachaCardType.SoftCurrencyA or GachaCardType.HardCurrencyA or GachaCardType.XP);
        (HasRarity.Value, Frame.Value, Rarity.Value) = (hasRarity, hasRarity ? rarity.FrameSprite : null, rarity.Name);
        (IconBackground.Value, RarityColour.Value) = (rarity.PanelColor, rarity.BackgroundGradientStart);
        (TitleColour.Value, SubtitleColour.Value) = (rarity.TitleColor, rarity.SubtitleColor);
    }
}
