namespace Corvane.Race;

/// <summary>In which order the parts of a race move on in a frame. Each sees what those before it have done in the same frame; the rest runs at 0.</summary>
internal static class FrameOrder
{
    /// <summary>The race's clock and what other games have sent: all else reads them.</summary>
    public const int Session = -200;

    /// <summary>What crosses the road is in its place before a racer can hit it.</summary>
    public const int MovingObstacles = -150;

    public const int Racers = -100;

    /// <summary>Racers who cross the finish line in one frame are counted once all have moved.</summary>
    public const int FinishLine = -60;

    /// <summary>Places are told once every racer has moved.</summary>
    public const int Standings = -50;

    public const int RacerEffects = -40;

    public const int Trails = 10;

    public const int Rings = 50;

    /// <summary>Weapons aim at, follow and hit racers where these are now.</summary>
    public const int Weapons = 100;

    /// <summary>The camera follows last, or karts would tremble in the picture.</summary>
    public const int CameraChoice = 900;

    public const int Camera = 1000;

    /// <summary>Added to the camera's pose, which the camera sets anew each frame.</summary>
    public const int CameraShake = 1100;

    /// <summary>What stands over something in the world is placed by where the camera has come to.</summary>
    public const int Markers = 1150;

    /// <summary>Plates turn to the camera after the markers that carry them are placed.</summary>
    public const int Plates = 1200;
}
