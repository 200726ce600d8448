using Corvane.Data.Drivers;
using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.ProgressionRewardDefinition;

namespace Corvane.Data.Rewards;

/// <summary>A long way with a reward at each stage, such as winning ten, fifty and two hundred races.</summary>
public sealed class ProgressionRewardDefinition(Record record) : DataDefinition<ProgressionReward, ProgressionRewardDefinition>
{
    public ProgressionReward ProgressionReward => record.ProgressionReward;

    public ProgressionRewardType ProgressionRewardType => record.ProgressionRewardType;

    /// <summary>The driver whose rank counts.</summary>
    public int Target => record.Target;

    /// <summary>The progress that completes each stage, all counted from the start.</summary>
    public IReadOnlyList<int> Requirements => record.Requirements ?? [];

    public Strings UnlockDescription => record.Label?.Body1 ?? Strings.NONE;

    public Strings UnlockDescriptionVerbose => record.Label?.Body2 ?? Strings.NONE;

    public bool Enabled => record.Enabled;

    /// <summary>What must be completed first, if anything.</summary>
    public ProgressionReward? Prerequisite => record.Prerequisite == 0 ? null : record.Prerequisite;

    public StoreBundles RewardBundle => record.RewardBundle;

    /// <summary>The factor for numbers that the player sees; 0 for the plain numbers.</summary>
    public float DisplayMultiplier => record.DisplayMultiplier;

    /// <summary>What it takes to reach a stage.</summary>
    /// <param name="stage">The number of the stage, from 0.</param>
    /// <param name="isVerbose">In more words.</param>
    public string Describe(int stage, bool isVerbose) => StringTable.GetString(
        isVerbose ? UnlockDescriptionVerbose : UnlockDescription,
        ConvertDisplayData(Requirements[stage]),
        ProgressionRewardType == ProgressionRewardType.CharacterRank ? CharacterDefinition.Get((Characters)Target)?.Name ?? "" : "");

    /// <summary>A number of the progress as the player sees it: ranks count from 1, metres become kilometres.</summary>
    public int ConvertDisplayData(int input)
    {
        int shown = ProgressionRewardType == ProgressionRewardType.CharacterRank ? input + 1 : input;
        return DisplayMultiplier > 0 ? (int)Math.Round((double)(shown * DisplayMultiplier)) : shown;
    }
}
