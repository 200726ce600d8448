namespace Corvane.Race.Presentation;

/// <summary>What the race's camera does.</summary>
public enum CameraStates { Off, GlimletCube, GlimletSpikes, Finished, Support, CustomCamera, BarrellRoll, Following }
