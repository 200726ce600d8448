using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>One use of a power-up by one racer.</summary>
public abstract class Weapon : Component
{
    /// <summary>How far the use has come: charging, at work, drawn into a racer that collects it, or ending.</summary>
    public enum ProjectileState { Dropping, Tracking, Magnet, Disperse }

    public abstract Glimlet Type { get; }

    public ProjectileState State { get; protected set; }
}
