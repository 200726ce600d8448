using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How far a race brings a driver on its way to the next rank. Whoever shows it says how much of that is told yet.</summary>
public sealed class ViewCharacterRankWithDelta : ViewCharacterRank
{
    private readonly float m_xpLerpDurationSeconds = 1;
    private int m_gained = -1;

    /// <summary>The way before the race, for a full one of 1.</summary>
    public Bindable<float> StartProgress { get; } = new();

    public Bindable<string> DeltaXP { get; } = new("");

    /// <param name="progress">From 0, before the race, to 1.</param>
    public void ShowRankAtProgress(float progress)
    {
        var parameters = (ViewCharacterRankWithDeltaParameters)ViewParameters!;
        int gained = (int)(parameters.DeltaXP * Maths.Clamp01(progress));
        if (gained != m_gained)
        {
            m_gained = gained;
            DeltaXP.Value = gained.ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);
            Show(parameters.CharacterRank with { XP = parameters.CharacterRank.XP + gained });
        }
    }

    /// <summary>The driver has a new rank: the bar fills from nothing with what is left for the next one.</summary>
    public void RankUp()
    {
        float reached = NormalisedProgress;
        StartProgress.Value = 0;
        StartRoutine(CurveSteps.Glide(m_xpLerpDurationSeconds, share => NormalisedProgress.Value = reached * share));
    }

    /// <summary>Takes a driver's next rank if it is ready and costs nothing. The callback comes exactly once: with the new rank, or with null.</summary>
    public static void AttemptRankUpgrade(Characters character, Action<CharacterRankDefinition?> callback)
    {
        CharacterState driver = CharactersManager.GetCharacterState(character);
        if (driver.IsRankable && driver.GetCharacterRankDefinition(driver.Rank.Level + 1) is { } next && CharactersManager.GetRankUpCost(next) is { Amount: 0 })
        {
            CharactersManager.Instance!.UpgradeCharacterRank(driver.Type, content => callback(content is null ? null : next));
        }
        else
        {
            callback(null);
        }
    }

    protected override void OnSetup(ViewCharacterRankParameters parameters)
    {
        base.OnSetup(parameters);
        StartProgress.Value = NormalisedProgress;
        m_gained = -1;
        ShowRankAtProgress(0);
    }
}
