using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Lets one object act on each racer at most once in a while.</summary>
public sealed class CollisionCooldown(float cooldownSeconds)
{
    private readonly double[] m_cooldownTimer = new double[8];

    public bool TryCollide(CharacterBase character)
    {
        ref double timer = ref m_cooldownTimer[character.CharacterSessionIndex];
        if (Time.Now < timer)
        {
            return false;
        }
        timer = Time.Now + cooldownSeconds;
        return true;
    }
}
