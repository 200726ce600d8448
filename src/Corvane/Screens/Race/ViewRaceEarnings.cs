using System.Collections;
using System.Globalization;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Screens.Garage;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Lists beside the results what the race has brought, as soon as the server has told it.</summary>
public sealed class ViewRaceEarnings : Component
{
    private const float CountSeconds = 0.6f;

    private readonly ViewCharacterRankWithDelta m_rankView = null!;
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

    public Bindable<Sprite?> DriverFace { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    protected override void OnEnable() => StartRoutine(CountUp());

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private static string Signed(float number) => ((int)number).ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);

    private IEnumerator CountUp()
    {
        HasArrived.Value = false;
        RaceRewardPageParameters? reward;
        while ((reward = RaceRewardFlow.Instance.OrNull()?.Reward) is null)
        {
            yield return null;
        }
        CharacterDefinition driver = CharacterDefinition.Get(reward.Character)!;
        (DriverFace.Value, DriverName.Value) = (DriverPortraits.GetFace(reward.Character), driver.Name);
        m_rankView.Refresh(new ViewCharacterRankWithDeltaParameters(reward.Character, reward.Before.Rank, reward.After.Rank.XP - reward.Before.Rank.XP));
        Level.Value = StringTable.GetString(Strings.LABEL_LEVEL, reward.After.Level);
        HasArrived.Value = true;
        m_onArrived.Invoke();
        yield return m_pace.Move(CountSeconds, share => Show(reward, share));
    }

    private void Show(RaceRewardPageParameters reward, float share)
    {
        (PlayerProgress before, PlayerProgress after) = (reward.Before, reward.After);
        int trophies = after.Trophies - before.Trophies, coins = after.Coins - before.Coins;
        (TrophyDelta.Value, Trophies.Value) = (Signed(trophies * share), Number(before.Trophies + (int)(trophies * share)));
        (CoinDelta.Value, Coins.Value) = (Signed(coins * share), Number(before.Coins + (int)(coins * share)));
        XPDelta.Value = Signed(after.XPSince(before) * share);
        m_rankView.ShowRankAtProgress(share);
    }
}
