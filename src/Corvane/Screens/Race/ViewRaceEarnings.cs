using System.Collections;
using System.Globalization;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Lists beside the results what the race has brought, as soon as the server has told it.</summary>
public sealed class ViewRaceEarnings : Component
{
    private const float CountSeconds = 0.6f;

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

    public Bindable<string> Rank { get; } = new("");

    public Bindable<string> RankDelta { get; } = new(" ");

    /// <summary>The share of the way to the next rank, before and after the race.</summary>
    public Bindable<float> RankShare { get; } = new();

    public Bindable<float> RankShareAfter { get; } = new();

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
        Rank.Value = StringTable.GetString(Strings.LABEL_RANK, reward.After.Rank.Level);
        Level.Value = StringTable.GetString(Strings.LABEL_LEVEL, reward.After.Level);
        RankShare.Value = ShareOfRank(driver, reward.Before);
        HasArrived.Value = true;
        yield return m_pace.Move(CountSeconds, share => Show(driver, reward, share));
    }

    private void Show(CharacterDefinition driver, RaceRewardPageParameters reward, float share)
    {
        (PlayerProgress before, PlayerProgress after) = (reward.Before, reward.After);
        int trophies = after.Trophies - before.Trophies, coins = after.Coins - before.Coins;
        (TrophyDelta.Value, Trophies.Value) = (Signed(trophies * share), Number(before.Trophies + (int)(trophies * share)));
        (CoinDelta.Value, Coins.Value) = (Signed(coins * share), Number(before.Coins + (int)(coins * share)));
        XPDelta.Value = Signed(after.XPSince(before) * share);
        RankDelta.Value = Signed((after.Rank.XP - before.Rank.XP) * share);
        RankShareAfter.Value = float.Lerp(RankShare, ShareOfRank(driver, after), share);
    }

    private static float ShareOfRank(CharacterDefinition driver, PlayerProgress progress) =>
        driver.GetRankXPRequired(progress.Rank.Level + 1) is > 0 and int required ? Maths.Clamp01((float)progress.Rank.XP / required) : 1;
}
