using System.Collections;
using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Counts up what the race has brought, once the player has gone on from the results and the server has told it.</summary>
public sealed class ViewRaceEarnings : Component
{
    private const float CountSeconds = 0.6f;

    /// <summary>The server has counted a race before it says that the race is over, so that nobody should wait longer from then on.</summary>
    private const float SecondsToAnswer = 8;

    private readonly RaceRankView[] m_ranks = [];
    private readonly EngineEvent m_onArrived = new();
    private readonly PlayerPace m_pace = new();
    private bool m_hasCheered;

    /// <summary>The server has told.</summary>
    public Bindable<bool> HasArrived { get; } = new();

    /// <summary>It is not about to tell: its connection is lost, or it does not answer.</summary>
    public Bindable<bool> IsOverdue { get; } = new();

    /// <summary>No other page counts the trophies after this one.</summary>
    public Bindable<bool> HasTrophies { get; } = new();

    public Bindable<string> TrophyDelta { get; } = new("");

    public Bindable<string> Trophies { get; } = new("");

    public Bindable<string> CoinDelta { get; } = new("");

    public Bindable<string> Coins { get; } = new("");

    public Bindable<string> XPDelta { get; } = new("");

    public Bindable<string> Level { get; } = new("");

    /// <summary>The trophies count twice.</summary>
    public Bindable<bool> HasDoubled { get; } = new();

    /// <summary>The team's perk has doubled the experience.</summary>
    public Bindable<bool> HasLearntQuickly { get; } = new();

    /// <summary>A card of a power-up lay on the way.</summary>
    public Bindable<bool> HasFind { get; } = new();

    public Bindable<Sprite?> FindIcon { get; } = new();

    public Bindable<string> FindName { get; } = new("");

    private IEnumerable<RaceRankView> ShownRanks => m_ranks.Where(rank => rank.SceneObject.ActiveSelf);

    protected override void OnEnable() => StartRoutine(CountUp());

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private static string Signed(float number) => ((int)number).ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);

    private IEnumerator CountUp()
    {
        (HasArrived.Value, m_hasCheered) = (false, false);
        HasLearntQuickly.Value = RaceScene.Racers.Player.OrNull()?.Params.ActiveFullSynergyPerk == SynergyFullTeamPerk.MultipliedXP;
        for (float waited = 0; SessionManager.LastRace is not { HasReward: true, IsComplete: true };)
        {
            waited += SessionManager.CurrentSession is { RaceFinishConfirmed: true } ? Time.UnscaledDelta : 0;
            IsOverdue.Value = waited > SecondsToAnswer || SessionManager.CurrentSession is { IsCutOff: true };
            yield return null;
        }
        LastRace race = SessionManager.LastRace;
        for (int i = 0; i < m_ranks.Length; i++)
        {
            m_ranks[i].SceneObject.SetActive(i < race.Ranks.Count);
            if (i < race.Ranks.Count)
            {
                m_ranks[i].Show(race.Ranks[i]);
            }
        }
        GlimletDefinition? found = race is { Box: 0, Found: { GatchaCardType: GachaCardType.Glimlet } card } ? GlimletDefinition.Get((Glimlet)card.Target) : null;
        (HasFind.Value, FindIcon.Value, FindName.Value) = (found is not null, found?.Icon, $"{found?.Name} +1");
        (HasTrophies.Value, HasArrived.Value) = (!race.WasFirst, true);
        RaceResultOverlay results = GetComponentInParent<RaceResultOverlay>()!;
        if (results.IsLeaving)
        {
            yield break;                                                    // the next page tells it
        }
        if (race is { Box: 0, WasFirst: false })
        {
            race.ShowOnce(LastRace.Part.Reward);                            // the page after this one has nothing else to show
        }
        while (!results.ShowsRewards)
        {
            yield return null;
        }
        race.ShowOnce(LastRace.Part.Gains);
        m_onArrived.Invoke();
        yield return m_pace.Move(CountSeconds, share =>
        {
            Show(race, share);
            foreach (RaceRankView rank in ShownRanks)
            {
                rank.ShowAt(share);
            }
        });
        foreach (RaceRankView rank in race.ShowOnce(LastRace.Part.Ranks) ? ShownRanks : [])
        {
            rank.TakeRank(() => AddRank(race));
        }
    }

    /// <summary>What a new rank brings counts to the sums above it. Several drivers who rise are cheered once.</summary>
    private void AddRank(LastRace race)
    {
        race.AddRank(PlayerStateManager.Instance!.LocalPlayerState);
        Show(race, 1);
        if (!m_hasCheered)
        {
            m_hasCheered = true;
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        }
    }

    private void Show(LastRace race, float share)
    {
        (PlayerProgress before, PlayerProgress after) = (race.Before, race.After);
        int trophies = after.Trophies - before.Trophies, coins = after.Coins - before.Coins;
        (TrophyDelta.Value, Trophies.Value) = (Signed(trophies * share), Number(before.Trophies + (int)(trophies * share)));
        HasDoubled.Value = race.HasDoubledTrophies && share >= 0.5f;         // the sign comes once the usual half is counted
        (CoinDelta.Value, Coins.Value) = (Signed(coins * share), Number(before.Coins + (int)(coins * share)));
        (XPDelta.Value, Level.Value) = (Signed(after.XPSince(before) * share), StringTable.GetString(Strings.LABEL_LEVEL, after.Level));
    }
}
