using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>One picture that bursts out of a place and then floats in waves to another one, where it ends.</summary>
public sealed class UIPfx : Component
{
    private readonly float m_easeInExponent = 3;

    /// <summary>How far it goes aside on its way, in pixels.</summary>
    private readonly float m_wavePower = 100;

    /// <summary>Lets it go. Places are in the world, times in seconds.</summary>
    public void SetUp(float explosionSpeed, float speed, Vector3 explodeDestination, Vector3 finalDestination, bool shouldExplode) =>
        StartRoutine(Fly(shouldExplode ? explosionSpeed : 0, speed, explodeDestination, finalDestination));

    private IEnumerator Fly(float burstSeconds, float seconds, Vector3 burst, Vector3 end)
    {
        Vector3 start = Transform.Position, way = end - burst;
        Vector3 aside = way.LengthSquared() > 1e-5f ? Vector3.Normalize(new Vector3(way.Y, -way.X, 0)) * m_wavePower : default;
        float phase = Random.Shared.NextSingle() * MathF.Tau;
        Vector3 swung = burst + (aside * MathF.Sin(phase));                 // the wave begins where the burst ends
        if (burstSeconds > 0)
        {
            yield return CurveSteps.Glide(burstSeconds, share => Transform.Position = Vector3.Lerp(start, swung, 1 - EaseIn(1 - share)));
        }
        yield return CurveSteps.Glide(seconds, share =>
            Transform.Position = Vector3.Lerp(burst, end, EaseIn(share)) + (aside * MathF.Sin((share * seconds * MathF.Tau) + phase) * (1 - share)));
        Destroy(SceneObject);
    }

    private float EaseIn(float share) => MathF.Pow(Maths.Clamp01(share), m_easeInExponent);
}
