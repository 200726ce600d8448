using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Meta.Achievements;

/// <summary>Something that can be done more and more, with its steps.</summary>
/// <param name="Group">What it is about.</param>
/// <param name="Picture">The sprite that stands for it.</param>
/// <param name="Name">The id of the steps' names, without their number.</param>
/// <param name="Measure">The id of the text that says what is counted.</param>
/// <param name="Progress">How much of it is done.</param>
/// <param name="Targets">How much is to be done for each step, and the number in the step's name.</param>
/// <param name="Subject">Whose name stands in the steps' names; null for nobody's.</param>
public sealed record Deed(AchievementGroup Group, string Picture, string Name, string Measure, Func<int> Progress, IReadOnlyList<(int Target, int Number)> Targets, Func<string>? Subject = null)
{
    /// <summary>Deeds that share their names are told apart by what they are about.</summary>
    public string Key { get; init; } = Name;

    public IReadOnlyList<Achievement> Steps => field ??= [.. Targets.Select((step, i) => new Achievement($"{Key}_{step.Number}", step.Target, i == 0 ? 0 : Targets[i - 1].Target, Progress))];

    public int Reached => Steps.Count(step => step.IsComplete);

    /// <summary>Whose portrait stands for it; 0 for none.</summary>
    public Characters Driver { get; init; }

    /// <summary>Which power-up stands for it; 0 for none.</summary>
    public Glimlet PowerUp { get; init; }

    /// <summary>What a step is called.</summary>
    public string NameOf(int step)
    {
        string id = Targets.Count == 1 ? Name : $"{Name}_{Targets[step].Number}";
        return Subject is null ? StringTable.GetString(id) : StringTable.GetString(id, Subject());
    }
}
