using System.Collections.Immutable;
using Corvane.Data.Courses;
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
    public virtual bool IsSolo => false;

    /// <summary>In teams, or each for himself.</summary>
    public virtual RaceMode Mode { get; set; } = RaceMode.Team2P;

    /// <summary>The modes to choose from, in their order.</summary>
    public virtual ImmutableArray<RaceMode> Modes => [Mode];

    /// <summary>The special rule of the race; 0 for none.</summary>
    public virtual GameplayModifier GameplayModifier { get; set; }

    /// <summary>The special rules to choose from, in their order.</summary>
    public virtual ImmutableArray<GameplayModifier> GameplayModifiers => [];

    /// <summary>The text that names the mode.</summary>
    public string ModeLabel => Mode switch
    {
        RaceMode.Solo4P => "LABEL_RACE_KIND_SOLO",
        _ => "LABEL_RACE_KIND_PLAIN",
    };

    /// <summary>The text that names the special rule, or says that there is none.</summary>
    public string GameplayModifierLabel => RuleLabel ?? "LABEL_NO_SPECIAL_RULE";

    /// <summary>The text that says what there is to do; it is named after the rule, or else after the mode.</summary>
    public string Task => (RuleLabel ?? ModeLabel).Replace("LABEL_RACE_KIND_", "RACE_TASK_", StringComparison.Ordinal);

    private string? RuleLabel => GameplayModifier switch
    {
        GameplayModifier.SpeedGates => "LABEL_RACE_KIND_SPEED_GATES",
        GameplayModifier.GrimbotBlast => "LABEL_RACE_KIND_GRIMBOT_BLAST",
        GameplayModifier.SlipstreamMayhem => "LABEL_RACE_KIND_SLIPSTREAM_MAYHEM",
        GameplayModifier.Collectables => "LABEL_RACE_KIND_COLLECTABLES",
        _ => null,
    };

    /// <summary>Shows what holds now.</summary>
    public void Tell() => Changed?.Invoke();
}
