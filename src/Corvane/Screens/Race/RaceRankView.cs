using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.Garage;
using Corvane.Screens.Rewards;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>What a race has done for the rank of one driver. Who has enough for the next one rises to it.</summary>
public sealed class RaceRankView : Component
{
    private readonly ViewCharacterRankWithDelta m_rank = null!;
    private readonly ViewRewardGroup m_rewards = null!;
    private Characters m_driver;

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    /// <summary>The experience gained, or that the driver is ready.</summary>
    public Bindable<string> Gain { get; } = new("");

    /// <summary>The driver has a new rank, whose rewards stand in the place of the experience.</summary>
    public Bindable<bool> HasRisen { get; } = new();

    /// <summary>The new rank has brought a driver, who is shown from then on in place of the one who has risen.</summary>
    public Bindable<bool> HasNewDriver { get; } = new();

    /// <summary>How the player came by the new driver.</summary>
    public Bindable<string> Reason { get; } = new("");

    /// <summary>A rank is ready that could not be taken here.</summary>
    public Bindable<bool> LeadsToRank { get; } = new();

    /// <summary>Leads to where the next rank is taken.</summary>
    public void Action_ShowRank() => GetComponentInParent<RaceResultOverlay>()!.LeaveFor(() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.team_info, new DriverInfoPageParameters(m_driver)));

    public void Show(RankGain gain)
    {
        m_driver = gain.Driver;
        (Face.Value, DriverName.Value) = (DriverPortraits.GetFace(gain.Driver), CharacterDefinition.Get(gain.Driver)!.Name);
        (HasRisen.Value, HasNewDriver.Value, LeadsToRank.Value) = (false, false, false);
        m_rank.Refresh(new ViewCharacterRankWithDeltaParameters(gain.Driver, gain.Before, gain.After.XP - gain.Before.XP));
        ShowAt(0);
    }

    /// <param name="share">From 0, before the race, to 1.</param>
    public void ShowAt(float share)
    {
        m_rank.ShowRankAtProgress(share);
        Gain.Value = m_rank.CanRankUp ? m_rank.CurrentXP : m_rank.DeltaXP;
    }

    /// <summary>Takes the ranks that a race has made ready for whoever goes on without a look at them, also if the server tells of the race only later.</summary>
    public static void TakeUnseen(LastRace race) => RoutineUtils.OnPredicateActive(
        () =>
        {
            foreach (RankGain gain in race.IsComplete && race.ShowOnce(LastRace.Part.Ranks) ? race.Ranks : [])
            {
                ViewCharacterRankWithDelta.AttemptRankUpgrade(gain.Driver, rank => Toast(gain.Driver, rank));
            }
        },
        () => race.IsComplete || SessionManager.LastRace != race);

    /// <summary>Takes a rank that is ready and free. Whoever has left before the server answers hears of it by a toast.</summary>
    /// <param name="shown">Comes when a new rank is shown here.</param>
    public void TakeRank(Action shown) => ViewCharacterRankWithDelta.AttemptRankUpgrade(m_driver, rank =>
    {
        if (this == null || !IsActiveAndEnabled || GetComponentInParent<RaceResultOverlay>()!.IsLeaving)
        {
            Toast(m_driver, rank);
        }
        else if (rank is null)
        {
            LeadsToRank.Value = m_rank.CanRankUp;
        }
        else
        {
            m_rank.Refresh(new ViewCharacterRankWithDeltaParameters(m_driver, CharactersManager.GetCharacterState(m_driver).Rank, 0));
            m_rank.RankUp();
            CharacterDefinition? joined = DriverOf(RewardsOf(rank));
            m_rewards.Refresh(new ViewRewardGroupParameters(rank.RankBundle, joined is null ? StringTable.GetString("LABEL_RANK_REACHED", rank.Number) : StringTable.GetString("LABEL_NEW_DRIVER")));
            if (joined is not null)
            {
                (Face.Value, DriverName.Value, Reason.Value, HasNewDriver.Value) = (DriverPortraits.GetFace(joined.CharacterID), joined.Name, joined.LockedDescription, true);
                UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(joined.SwitchedInAudioClipENG, 0);
            }
            (HasRisen.Value, Gain.Value) = (true, "");
            shown();
        }
    });

    private static List<ViewRewardParameters> RewardsOf(CharacterRankDefinition rank) => StoreBundleDefinition.Get(rank.RankBundle)!.GetAllRewardViewParameters(simplified: false);

    /// <summary>The driver who is among the rewards, or null.</summary>
    private static CharacterDefinition? DriverOf(List<ViewRewardParameters> rewards) =>
        rewards.Select(reward => CharacterDefinition.Get(reward.TargetCharacter)).FirstOrDefault(driver => driver is not null);

    /// <summary>A toast has room for one thing that a rank brings: a driver before all else. Nobody hears of toasts before home is there.</summary>
    private static void Toast(Characters character, CharacterRankDefinition? rank)
    {
        if (rank is null || RewardsOf(rank) is not [var first, ..] rewards)
        {
            return;
        }
        string driver = CharacterDefinition.Get(character)!.Name;
        string reward = DriverOf(rewards) is { } joined ? StringTable.GetString("FEEDBACK_RANK_DRIVER", joined.Name) : new ResourceAmount(first.TargetResource, first.RewardAmountMin).Label;
        RoutineUtils.OnPredicateActive(
            () => FeedbackMessageDispatcher.GenerateRankFeedbackMessage(driver, rank.Number, reward),
            static () => GuiPageRegistry.Instance.GetGuiPageIfLoaded((int)OverlayPageIdentifier.feedback_message).OrNull() is { IsActiveAndEnabled: true });
    }
}
