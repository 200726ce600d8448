using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Lets its object fly to a racer whose magnet draws it, round the racer and into it; then the object is back at its place.</summary>
public sealed class MagneticObjectBehaviour : Component
{
    private Character? m_target;
    private Action<Character>? m_onComplete;
    private Vector3 m_start;
    private float m_time;

    /// <summary>Begins the flight; false while one is under way.</summary>
    /// <param name="character">The racer.</param>
    /// <param name="onComplete">Called with the racer when the object arrives.</param>
    public bool Magnetise(Character character, Action<Character> onComplete)
    {
        if (m_target != null)
        {
            return false;
        }
        (m_target, m_onComplete, m_start, m_time) = (character, onComplete, Transform.Position, 0);
        return true;
    }

    protected override void Awake() => QXEventDispatch.RegisterInterest(EventNames.EndRunning, this);

    protected override void OnDisable() => Stop();

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_EndRunning() => Stop();

    private void Stop() => m_target = null;

    protected override void Update()
    {
        if (m_target.OrNull() is not { } character)
        {
            return;
        }
        m_time += Time.Delta;
        float reachTime = character.Params.PowerupMagnetTimeToReachCharacter, circleTime = character.Params.PowerupMagnetTimeToCircleCharacter;
        if (m_time < reachTime + circleTime)
        {
            Move(character, m_start, m_time < reachTime ? m_time / reachTime : 1, m_time < reachTime ? 0 : (m_time - reachTime) / circleTime);
            return;
        }
        m_onComplete!(character);
        (Transform.Position, Transform.LocalScale, m_target) = (m_start, Vector3.One, null);
    }

    private void Move(Character character, Vector3 start, float moveProgress, float circleProgress)
    {
        Settings rings = Settings.Instance;
        Vector3 position = Transform.Position;
        float scale = Transform.LocalScale.Y;
        character.UpdateMagnetToCharacter(ref position, ref scale, moveProgress, Math.Min(circleProgress, 1), rings.Offset, rings.CircleRadius, rings.CircleArcAngle, start);
        (Transform.Position, Transform.LocalScale) = (position, new Vector3(scale));
    }
}
