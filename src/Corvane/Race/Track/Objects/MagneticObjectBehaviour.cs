using System.Collections;
using Corvane.Race.Simulation;
using Quillon.Objects;

namespace Corvane.Race.Track;

/// <summary>Lets its object fly to a racer whose magnet draws it, round the racer and into it; then the object is back at its place.</summary>
public sealed class MagneticObjectBehaviour : Component
{
    private Routine? m_magnetRoutine;

    /// <summary>Begins the flight; false while one is under way.</summary>
    /// <param name="character">The racer.</param>
    /// <param name="onComplete">Called with the racer when the object arrives.</param>
    public bool Magnetise(Character character, Action<Character> onComplete)
    {
        if (m_magnetRoutine is not null)
        {
            return false;
        }
        m_magnetRoutine = StartRoutine(Fly(character, onComplete));
        return true;
    }

    protected override void Awake() => QXEventDispatch.RegisterInterest("EndRunning", this);

    protected override void OnDisable() => Stop();

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_EndRunning() => Stop();

    private void Stop() => this.SafeStopRoutine(ref m_magnetRoutine);

    private IEnumerator Fly(Character character, Action<Character> onComplete)
    {
        Vector3 start = Transform.Position;
        float reachTime = character.Params.PowerupMagnetTimeToReachCharacter, circleTime = character.Params.PowerupMagnetTimeToCircleCharacter;
        for (float time = 0; time < reachTime;)
        {
            yield return null;
            time += Time.Delta;
            Move(character, start, time / reachTime, 0);
        }
        for (float time = 0; time < circleTime;)
        {
            yield return null;
            time += Time.Delta;
            Move(character, start, 1, time / circleTime);
        }
        onComplete(character);
        (Transform.Position, Transform.LocalScale, m_magnetRoutine) = (start, Vector3.One, null);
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
