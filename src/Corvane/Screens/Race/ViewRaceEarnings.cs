using System.Collections;
using System.Globalization;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Lists beside the results what the race has brought, as soon as the server has told it.</summary>
public sealed class ViewRaceEarnings : Component
{
    private const float CountSeconds = 0.6f;

    private readonly RaceRankView[] m_ranks = [];
    private readonly EngineEvent m_onArrived = new();
    private readonly PlayerPace m_pace = new();

    /// <summary>The server has told.</summary>
    public Bindable<bool> HasArrived { get; } = new();

    public Bindable<string> TrophyDelta { get; } = new("");

    public Bindable<string> Trophies { get; } = new("");

    public Bindable<string> CoinDelta { get; } = new("");

    public Bindable<string> Coins { get; } = new("");

    public Bindable<string> XPDelta { get; } = new("");

    public Bindable<string> Level { get; } = new("");

    /// <summary>The trophies count twice.</summary>
    public Bindable<bool> HasDoubled { get; } = new();

    /// <summary>A card of a power-up lay on the way.</summary>
    public Bindable<bool> HasFind { get; } = new();

    public Bindable<Sprite?> FindIcon { get; } = new();

    public Bindable<string> FindName { get; } = new("");

    protected override void OnEnable() => StartRoutine(CountUp());

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private static string Signed(float number) => ((int)number).ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);

    private IEnumerator CountUp()
    {
        HasArrived.Value = false;
        while (SessionManager.LastRace is not { HasReward: true, IsComplete: true })
        {
            yield return null;
        }
        LastRace race = SessionManager.LastRace;
        (PlayerProgress before, PlayerProgress after) = (race.Before, race.After);
        for (int i = 0; i < m_ranks.Length; i++)
        {
            m_ranks[i].SceneObject.SetActive(i < race.Ranks.Count);
            if (i < race.Ranks.Count)
            {
                m_ranks[i].Show(race.Ranks[i]);
            }
        }
        HasDoubled.Value = race.HasDoubledTrophies;
        Level.Value = StringTable.GetString(Strings.LABEL_LEVEL, after.Level);
        GlimletDefinition? found = race is { Box: 0, Found: { GatchaCardType: GachaCardType.Glimlet } card } ? GlimletDefinition.Get((Glimlet)card.Target) : null;
        (HasFind.Value, FindIcon.Value, FindName.Value) = (found is not null, found?.Icon, $"{found?.Name} +1");
        HasArrived.Value = true;
        m_onArrived.Invoke();
        if (race is { Box: 0, HadNoPlaceForBox: false })
        {
            race.ShowOnce(LastRace.Part.Reward);                            // the page after this one has nothing else to show
        }
        yield return m_pace.Move(CountSeconds, share => Show(before, after, share));
    }

    private void Show(PlayerProgress before, PlayerProgress after, float share)
    {
        int trophies = after.Trophies - before.Trophies, coins = after.Coins - before.Coins;
        (TrophyDelta.Value, Trophies.Value) = (Signed(trophies * share), Number(before.Trophies + (int)(trophies * share)));
        (CoinDelta.Value, Coins.Value) = (Signed(coins * share), Number(before.Coins + (int)(coins * share)));
        XPDelta.Value = Signed(after.XPSince(before) * share);
        foreach (RaceRankView rank in m_ranks.Where(rank => rank.SceneObject.ActiveSelf))
        {
            rank.ShowAt(share);
        }
    }
}
