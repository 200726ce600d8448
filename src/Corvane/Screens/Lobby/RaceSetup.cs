using System.Collections.Immutable;
using Corvane.Data.Courses;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>What is to be raced, and whether the player may decide it.</summary>
public abstract class RaceSetup
{
    /// <summary>Comes when somebody has changed anything of it.</summary>
    public event Action? Changed;

    public abstract bool CanChange { get; }

    public abstract int MostLaps { get; }

    public abstract TrackDefinition Track { get; set; }

    /// <summary>The courses to choose from, in their order.</summary>
    public virtual IReadOnlyList<TrackDefinition> Tracks => [.. TrackManager.OnOffer];

    public abstract int Laps { get; set; }

    /// <summary>Whether all power-ups count as if they had the same level.</summary>
    public abstract bool HasEqualLevels { get; set; }

    /// <summary>That level; 0 while each has its own.</summary>
    public abstract int EqualLevel { get; }

    /// <summary>Everybody races without a team.</summary>
    public abstract bool IsSolo { get; }

    /// <summary>There is a time to beat in place of rivals.</summary>
    public virtual bool IsAgainstClock => false;

    /// <summary>In teams, each for himself, or against the clock.</summary>
    public abstract RaceMode Mode { get; set; }

    /// <summary>The modes to choose from, in their order.</summary>
    public abstract ImmutableArray<RaceMode> Modes { get; }

    /// <summary>The special rule of the race; 0 for none.</summary>
    public abstract GameplayModifier GameplayModifier { get; set; }

    /// <summary>The special rules to choose from, in their order.</summary>
    public abstract ImmutableArray<GameplayModifier> GameplayModifiers { get; }

    /// <summary>The text that names the mode.</summary>
    public string ModeLabel => Mode switch
    {
        RaceMode.Solo4P => "LABEL_RACE_KIND_SOLO",
        RaceMode.TimeTrial1P => "LABEL_RACE_KIND_TIME_TRIAL",
        _ => "LABEL_RACE_KIND_PLAIN",
    };

    /// <summary>The text that names the special rule, or says that there is none.</summary>
    public string GameplayModifierLabel => RuleLabel ?? "LABEL_NO_SPECIAL_RULE";

    /// <summary>The text that says what there is to do; it is named after the rule, or else after the mode.</summary>
    public string Task => (RuleLabel ?? ModeLabel).Replace("LABEL_RACE_KIND_", "RACE_TASK_", StringComparison.Ordinal);

    private string? RuleLabel => PracticeRaceKind.All.FirstOrDefault(kind => kind.Modifiers.Contains(GameplayModifier))?.Label;

    /// <summary>Shows what holds now.</summary>
    public void Tell() => Changed?.Invoke();
}
