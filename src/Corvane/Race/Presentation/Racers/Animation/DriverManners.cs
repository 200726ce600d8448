namespace Corvane.Race.Presentation;

/// <summary>What drivers do when something happens, and how each of them does it.</summary>
public sealed class DriverManners : DataAsset
{
    /// <summary>The gestures that drivers share, by the names of the clips.</summary>
    public AnimationClip[] Gestures { get; set; } = [];

    public DriverManner[] Manners { get; set; } = [];

    /// <summary>Gives an animator the driver's gestures for what can happen, each as a state with the occasion's name.</summary>
    public DriverManner Teach(Animator animator, string driver)
    {
        DriverManner manner = Array.Find(Manners, one => one.Driver == driver) ?? throw new ArgumentException($"{Name} has no driver '{driver}'", nameof(driver));
        animator.States = [new AnimatorState { Name = "rest" }, .. manner.Occasions.Select(occasion => new AnimatorState
        {
            Name = occasion.Name,
            Clip = Array.Find(Gestures, gesture => gesture.Name == occasion.Gesture).OrNull() ?? throw new ArgumentException($"{Name} has no gesture '{occasion.Gesture}'"),
            Speed = manner.Pace,
            Next = "rest",
        })];
        return manner;
    }
}

/// <summary>The manner of one driver.</summary>
public sealed class DriverManner
{
    public string Driver { get; set; } = "";

    /// <summary>How quick its gestures are.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>How large its gestures are.</summary>
    public float Ardour { get; set; } = 1;

    /// <summary>Degrees by which it leans into the tightest bend; below 0 it leans away.</summary>
    public float Lean { get; set; } = 10;

    /// <summary>How often it looks at others: once in so many seconds.</summary>
    public float GlancesEvery { get; set; } = 4;

    /// <summary>What moves on its head or back.</summary>
    public WornMotion Wears { get; set; }

    public string Start { get; set; } = "";

    public string Boost { get; set; } = "";

    public string Land { get; set; } = "";

    public string Duck { get; set; } = "";

    public string Stumble { get; set; } = "";

    public string Crash { get; set; } = "";

    public string Hit { get; set; } = "";

    public string Win { get; set; } = "";

    public string Lose { get; set; } = "";

    internal IEnumerable<(string Name, string Gesture)> Occasions =>
        [("start", Start), ("boost", Boost), ("land", Land), ("duck", Duck), ("stumble", Stumble), ("crash", Crash), ("hit", Hit), ("win", Win), ("lose", Lose)];
}

/// <summary>How something moves that a driver wears.</summary>
public enum WornMotion
{
    /// <summary>Hangs back and swings.</summary>
    Sways,

    /// <summary>Beats faster with the speed.</summary>
    Flaps,

    /// <summary>Rises on the side to which the driver steers.</summary>
    Signals,
}
