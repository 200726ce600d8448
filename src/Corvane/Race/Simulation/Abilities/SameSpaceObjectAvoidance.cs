namespace Corvane.Race.Simulation;

/// <summary>
/// Keeps racers at the same place from being drawn into each other. They drive on as they are; the one that comes later in the list is
/// shown beside the others, on a circle around them and on its own side.
/// </summary>
public sealed class SameSpaceObjectAvoidance(CharacterBase character, IReadOnlyList<CharacterBase> allCharacters)
{
    private const float VehicleHalfWidth = 0.75f;
    private const float VehicleHalfLength = 1.5f;

    private List<CharacterBase> m_ssoaCharacterList = [];
    private List<CharacterBase> m_lastCharacterList = [];
    private Vector3 m_centre;
    private float m_radius;
    private float m_rotation;
    private float m_targetRotation;
    private Vector3 m_targetOffset;

    /// <summary>What to add to the racer's place to show it.</summary>
    public Vector3 Offset { get; set; }

    private static CharacterDefaultParameters Defaults => CharacterDefaultParameters.Instance!;

    /// <summary>Moves the racer's picture on by a frame. It avoids the racers before its index in the list.</summary>
    public void Update(int index)
    {
        FindCharacters(index);
        if (m_ssoaCharacterList.Count > 0)
        {
            CalculateTarget();
        }
        else
        {
            (m_centre, m_radius) = (character.Transform.Position, Defaults.SSOADistance);
        }
        float speed = Math.Max(Defaults.SSOATranslationSpeed, Math.Abs(character.CurrentSpeed - AverageSpeed()));
        Offset = Maths.Lerp(Offset, m_targetOffset, speed * Time.Delta);
        if (m_ssoaCharacterList.Count > 0)
        {
            character.TouchCharacter();
            character.Emitters.SetLocalPositionOverride(CharacterEmitters.Location.SSOA, TouchedPoint());
        }
    }

    private void FindCharacters(int index)
    {
        (m_ssoaCharacterList, m_lastCharacterList) = (m_lastCharacterList, m_ssoaCharacterList);
        m_ssoaCharacterList.Clear();
        m_targetOffset = default;
        if (!character.SSOAEnabled)
        {
            return;
        }
        Vector3 simulated = character.CurrentPosition, shown = character.Transform.Position;
        for (int i = index - 1; i >= 0; i--)
        {
            CharacterBase other = allCharacters[i];
            Vector3 place = other.Transform.Position;
            bool isClose = Vector3.DistanceSquared(place, simulated) < Defaults.SSOADistanceSqr || Vector3.DistanceSquared(place, shown) < Defaults.SSOADistanceSqr;
            if (isClose && other.SSOAEnabled)
            {
                m_ssoaCharacterList.Add(other);
                CalculateCircle();
                CalculateTarget();
                simulated = character.CurrentPosition + m_targetOffset;
            }
        }
        bool stillTurns = Math.Abs(m_targetRotation - m_rotation) > Defaults.SSOARotationDetachMin;
        if (m_ssoaCharacterList.Count == 0 && m_lastCharacterList.Count > 0 && stillTurns)
        {
            m_ssoaCharacterList.AddRange(m_lastCharacterList);
            CalculateCircle();
            CalculateTarget();
        }
    }

    /// <summary>The circle on which nothing of the group is touched.</summary>
    private void CalculateCircle()
    {
        m_centre = default;
        foreach (CharacterBase other in m_ssoaCharacterList)
        {
            m_centre += other.Transform.Position / m_ssoaCharacterList.Count;
        }
        float furthest = 0;
        foreach (CharacterBase other in m_ssoaCharacterList)
        {
            furthest = Math.Max(furthest, Vector3.Distance(m_centre, other.Transform.Position));
        }
        m_radius = Defaults.SSOADistance + furthest;
    }

    private void CalculateTarget()
    {
        Vector3 forward = character.Transform.Forward, up = character.Transform.Up;
        float angle = forward.SignedVectorAngle(character.CurrentPosition - m_centre, up);
        m_targetRotation = angle;
        if (Offset.LengthSquared() >= Defaults.SSOADistanceSqrTolerance)
        {
            float turn = Maths.DeltaAngle(m_rotation, angle);
            m_targetRotation = m_rotation + turn;
            angle = m_rotation + (turn * Maths.Clamp01(Defaults.SSOARotationSpeed * Time.Delta));
        }
        m_rotation = angle;
        m_targetOffset = m_centre - character.CurrentPosition + (Vector3.Transform(forward, Maths.AngleAxis(angle, up)) * m_radius);
    }

    private float AverageSpeed()
    {
        float sum = 0;
        foreach (CharacterBase other in m_ssoaCharacterList)
        {
            sum += other.CurrentSpeed;
        }
        return m_ssoaCharacterList.Count == 0 ? character.CurrentSpeed : sum / m_ssoaCharacterList.Count;
    }

    /// <summary>The point of the vehicle's outline towards the others, seen from the racer.</summary>
    private Vector3 TouchedPoint()
    {
        Vector3 way = Vector3.Transform(new Vector3(0, 0, -Defaults.SSOADistance), Maths.AngleAxis(m_rotation, Vector3.UnitY));
        return Math.Abs(way.Z) <= VehicleHalfLength
            ? new Vector3(m_rotation < 0 ? VehicleHalfWidth : -VehicleHalfWidth, 0, way.Z)
            : new Vector3(Math.Clamp(way.X, -VehicleHalfWidth, VehicleHalfWidth), 0, Math.Clamp(way.Z, -VehicleHalfLength, VehicleHalfLength));
    }
}
