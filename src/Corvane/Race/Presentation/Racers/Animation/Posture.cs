namespace Corvane.Race.Presentation;

/// <summary>How far a part of a racer has left its place. Clips set it; what no clip holds comes back to rest.</summary>
public sealed class Posture : Component
{
    private const float ReturnSeconds = 0.12f;

    /// <summary>Degrees forwards.</summary>
    public float Pitch { get; set; }

    /// <summary>Degrees to the right.</summary>
    public float Yaw { get; set; }

    /// <summary>Degrees over to the left.</summary>
    public float Roll { get; set; }

    /// <summary>Metres upwards.</summary>
    public float Rise { get; set; }

    /// <summary>The share by which the part is longer and thinner than at rest, or shorter and fatter below 0.</summary>
    public float Stretch { get; set; }

    public Vector3 Scale => new(1 - (Stretch / 2), 1 + Stretch, 1 - (Stretch / 2));

    /// <summary>To be called once the posture of a frame was seen.</summary>
    public void Relax()
    {
        float left = MathF.Exp(-Time.Delta / ReturnSeconds);
        (Pitch, Yaw, Roll, Rise, Stretch) = (Pitch * left, Yaw * left, Roll * left, Rise * left, Stretch * left);
    }
}
