using Corvane.Data.Courses;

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

    /// <summary>The text that names the rules.</summary>
    public abstract string Kind { get; }

    /// <summary>The text that says what there is to do by these rules; it is named after them.</summary>
    public string Task => Kind.Replace("LABEL_RACE_KIND_", "RACE_TASK_", StringComparison.Ordinal);

    /// <summary>The picture beside it.</summary>
    public abstract string KindIcon { get; }

    /// <summary>Turns to the rules so many places further; after the last come the first.</summary>
    public abstract void TurnKind(int steps);

    /// <summary>Shows what holds now.</summary>
    public void Tell() => Changed?.Invoke();
}
