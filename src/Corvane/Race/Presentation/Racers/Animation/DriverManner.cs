namespace Corvane.Race.Presentation;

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

    public string Fly { get; set; } = "";

    public string Land { get; set; } = "";

    public string Duck { get; set; } = "";

    public string Ring { get; set; } = "ring_cheer";

    public string Magnet { get; set; } = "magnet_pull";

    public string Stumble { get; set; } = "";

    public string Crash { get; set; } = "";

    public string Hit { get; set; } = "";

    public string Win { get; set; } = "";

    public string Lose { get; set; } = "";

    internal IEnumerable<(string Name, string Gesture)> Occasions =>
        [("start", Start), ("boost", Boost), ("fly", Fly), ("land", Land), ("duck", Duck), ("ring", Ring), ("magnet", Magnet), ("stumble", Stumble), ("crash", Crash), ("hit", Hit), ("win", Win), ("lose", Lose)];
}
