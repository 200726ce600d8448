using System.Globalization;
using Corvane.Backend;
using Corvane.Data.LiveEvents;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Roster;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>A live event: what it is, how long it lasts, how far the player is, and what it brings. The view follows the event by itself.</summary>
public sealed class ViewEventInstance : ViewBase<ViewEventInstanceParameters>
{
    /// <summary>"New task in" so many hours.</summary>
    public static readonly Strings NextPart = StringTable.GetStringID("LABEL_EVENT_NEXT_PART");

    private static readonly Colour s_changesRaces = Colour.Parse("#0E8796");
    private static readonly Colour s_paleTurquoise = Colour.Parse("#16C2CF8C");
    private static readonly Colour s_countsTogether = Colour.Parse("#FFC928");
    private static readonly Colour s_paleWhite = Colour.Parse("#FFFFFF73");

    /// <summary>The way through the event's steps.</summary>
    private readonly ViewProgressEventBar? m_progressBar;

    /// <summary>The best that can be won, or what all win together.</summary>
    private readonly ViewReward? m_prize;
    private readonly ViewCommunityEventInstance? m_community;

    /// <summary>What it costs to take part.</summary>
    private readonly ResourceView? m_enrollmentCostResourceView;
    private readonly bool m_showsKart = true;
    private readonly RemainingTime m_time = new();
    private readonly RemainingTime m_changeTime = new();
    private (EventDefinition? Definition, bool HasContent, int Steps) m_shown;
    private (int Score, int Target)? m_shownScore;
    private EventAnnouncementType m_announcement;

    public Bindable<string> EventName { get; } = new("");

    public Bindable<string> EventDescription { get; } = new("");

    /// <summary>How long it is until it starts or ends, or what it has brought vanishes; or that it is over.</summary>
    public Bindable<string> TimeText { get; } = new("");

    /// <summary>The same, but of an event in several parts how long it is until the next one.</summary>
    public Bindable<string> ChangeText { get; } = new("");

    public Bindable<bool> HasTime { get; } = new();

    /// <summary>The event's sign, and the player's own kart beside it.</summary>
    public Bindable<Sprite?> Sign { get; } = new();

    public Bindable<Sprite?> KartSprite { get; } = new();

    /// <summary>The picture that the event brings along; without one there are rays behind its sign.</summary>
    public Bindable<Sprite?> HeaderSprite { get; } = new();

    public Bindable<bool> HasHeader { get; } = new();

    /// <summary>The picture of an announcement takes the place of all these.</summary>
    public Bindable<Sprite?> AnnouncementSprite { get; } = new();

    public Bindable<bool> HasAnnouncementSprite { get; } = new();

    public Bindable<Colour> HeaderColour { get; } = new();

    public Bindable<Colour> RayColour { get; } = new();

    public Bindable<bool> IsAnnounced { get; } = new();

    /// <summary>The player cannot take part yet, and why.</summary>
    public Bindable<bool> IsRestricted { get; } = new();

    public Bindable<string> Restriction { get; } = new("");

    public Bindable<Sprite?> RestrictionIcon { get; } = new();

    /// <summary>It is over, and the player had no part in it.</summary>
    public Bindable<bool> IsMissed { get; } = new();

    /// <summary>The player can pay now to take part.</summary>
    public Bindable<bool> IsPayToEnter { get; } = new();

    /// <summary>The event has steps, and the player is or was on the way through them.</summary>
    public Bindable<bool> ShowProgressBlock { get; } = new();

    /// <summary>There is something to count: the event has begun, and the player takes part. Until then it is told how it goes, or what it takes.</summary>
    public Bindable<bool> ShowsScore { get; } = new();

    /// <summary>How it goes, or what it takes; nothing for one that was missed.</summary>
    public Bindable<string> Summary { get; } = new("");

    public Bindable<string> CurrentScore { get; } = new("");

    public Bindable<string> CurrentTarget { get; } = new("");

    /// <summary>How much of the next step is there, from 0 to 1.</summary>
    public Bindable<float> CurrentShare { get; } = new();

    /// <summary>What is counted.</summary>
    public Bindable<string> ScoreUnit { get; } = new("");

    public Bindable<int> NumberOfRewardsToClaim { get; } = new();

    public Bindable<string> PrizeHeader { get; } = new("");

    public EventInstance? TrackedEventInstance { get; private set; }

    /// <summary>Tells all about the event.</summary>
    public void Action_ShowInformation()
    {
        if (TrackedEventInstance is { } shown)
        {
            EventDetailsDialog.Open(shown);
        }
    }

    protected override void OnSetup(ViewEventInstanceParameters parameters)
    {
        (TrackedEventInstance, m_announcement) = (parameters.EventInstance, parameters.Announcement);
        (m_shown, m_shownScore) = (default, null);
        m_community.OrNull()?.Refresh(parameters);
        KartSprite.Value = m_showsKart ? KartPortraits.GetFromLeft(CharactersManager.Instance!.GetCurrentCharacter()) : null;
        Refresh();
    }

    protected override void OnShutdown()
    {
        TrackedEventInstance = null;
        m_community.OrNull()?.Shutdown();
    }

    protected override void OnEnable()
    {
        TimerManager.OnIntervalOneSecondEvent += Refresh;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        Refresh();
    }

    protected override void OnDisable()
    {
        TimerManager.OnIntervalOneSecondEvent -= Refresh;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void Event_PlayerStateIngestUpdateComplete() => Refresh();

    private void Refresh()
    {
        if (TrackedEventInstance is not { } one)
        {
            return;
        }
        ShowLook(one.GetActiveChildEventDefinition() ?? one.Definition, one);
        ShowTime(one);
        (IsAnnounced.Value, IsRestricted.Value) = (one.State == EventInstanceStates.Intro, one is { IsRestricted: true, IsEnrolledOnServer: false });
        IsPayToEnter.Value = one.IsForSale;
        if (IsPayToEnter)
        {
            m_enrollmentCostResourceView.OrNull()?.SetUp(one.EnrolmentCost);
        }
        IsMissed.Value = one is { State: EventInstanceStates.Finished, IsEnrolledOnServer: false };
        ShowProgressBlock.Value = !IsRestricted && !IsMissed && one.ProgressRewardSchedule.Count > 0;
        ShowsScore.Value = ShowProgressBlock && !IsAnnounced;
        Summary.Value = IsMissed ? "" : IsRestricted ? Restriction : EventDescription;
        NumberOfRewardsToClaim.Value = one.GetRewardNumberToClaim();
        ShowScore(one.Score, one.Target);
        m_progressBar.OrNull()?.Refresh(one.Score, one.GetRewardNumberToClaim(EventEffectTypes.Progress));
    }

    /// <summary>
    /// Of an event in several parts, the one that runs now gives name, text and sign; its pictures may come later. Who reaches what it takes sees its steps from then on.
    /// </summary>
    private void ShowLook(EventDefinition definition, EventInstance one)
    {
        if ((definition, definition.AssetBundleLoaded, one.ProgressRewardSchedule.Count) is var now && now == m_shown)
        {
            return;
        }
        m_shown = now;
        EventName.Value = StringTable.GetString(definition.NameID);
        EventDescription.Value = new[] { definition.GetAnnouncement(m_announcement), one.Definition.GetAnnouncement(m_announcement) }.FirstOrDefault(static text => text.Length > 0)
            ?? StringTable.GetString(definition.DescriptionID);
        Sign.Value = definition.HeaderImage.OrNull() ?? one.Definition.HeaderImage;
        EventBundle? look = EventBundle.Find(definition.AssetBundleName).OrNull() ?? EventBundle.Find(one.Definition.AssetBundleName).OrNull();
        (HeaderSprite.Value, AnnouncementSprite.Value) = (look.OrNull()?.EventInstanceBanner, look.OrNull()?.GetInterstitial(m_announcement));
        (HasHeader.Value, HasAnnouncementSprite.Value) = (HeaderSprite.Value != null, AnnouncementSprite.Value != null);
        (Restriction.Value, RestrictionIcon.Value, ScoreUnit.Value) = (one.Definition.Restriction, one.Definition.RestrictionIcon, StringTable.GetString(one.Definition.ScoreUnit));
        bool isShared = one.ProgressOnEndRewardSchedule.Count > 0;
        (HeaderColour.Value, RayColour.Value) = isShared ? (s_countsTogether, s_paleWhite) : (s_changesRaces, s_paleTurquoise);
        PrizeHeader.Value = StringTable.GetString(isShared ? "LABEL_EVENT_FOR_ALL" : "LABEL_EVENT_BEST_PRIZE");
        m_prize.OrNull()?.Show(isShared ? one.GetReward(one.ProgressOnEndRewardSchedule[^1]) : one.BestRewardToDisplay);
        m_progressBar.OrNull()?.Refresh(new ViewProgressEventBarParameters(one.Score, one.ProgressRewardSchedule, one.GetRewardNumberToClaim(EventEffectTypes.Progress)));
    }

    private void ShowScore(int score, int target)
    {
        if ((score, target) != m_shownScore)
        {
            m_shownScore = (score, target);
            CurrentScore.Value = score.ToString("n0", CultureInfo.CurrentCulture);
            CurrentTarget.Value = target > 0 ? target.ToString("n0", CultureInfo.CurrentCulture) : StringTable.GetString(Strings.NUMBER_NO_VALUE);
            CurrentShare.Value = target > 0 ? Math.Clamp((float)score / target, 0, 1) : 0;
        }
    }

    private void ShowTime(EventInstance one)
    {
        HasTime.Value = one.NextStateChangeTime is not null;
        if (one.IsOver)
        {
            ChangeText.Value = TimeText.Value = StringTable.GetString("LABEL_EVENT_OVER");
            return;
        }
        Strings text = one.State switch
        {
            EventInstanceStates.Intro => Strings.LABEL_EVENTS_STARTS_IN,
            EventInstanceStates.Running or EventInstanceStates.Finishing => Strings.LABEL_EVENTS_ENDS_IN,
            _ => Strings.LABEL_EVENTS_EXPIRES_IN,
        };
        TimeText.Value = one.NextStateChangeTime is { } next ? m_time.Write(text, next - ServerTime.CurrentTime) : "";
        ChangeText.Value = one.NextPartTime is { } change ? m_changeTime.Write(NextPart, change - ServerTime.CurrentTime) : TimeText;
    }
}
