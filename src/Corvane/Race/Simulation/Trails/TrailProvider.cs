using Corvane.Race.Simulation.Abilities;

namespace Corvane.Race.Simulation.Trails;

/// <summary>A ribbon in the air behind a racer that lasts a few seconds, and knows who drives inside it.</summary>
public abstract class TrailProvider : Component
{
    private readonly float m_minInterval = 0.25f;
    private readonly float m_minAccumulatedAngle = 5;
    private readonly CharacterEmitters.Location m_emitterLocation = CharacterEmitters.Location.Rear;
    private readonly List<TrailPiece> m_pieces = [];
    private readonly List<Character> m_trailCharacters = [];
    private Vector3 m_forwardAtPiece;
    private bool m_isActive;

    public Character Owner { get; private set; } = null!;

    /// <summary>The bends of the trail, the oldest first; the last one follows the racer.</summary>
    public IReadOnlyList<TrailPiece> Pieces => m_pieces;

    /// <summary>Whether the trail is there, and can be seen.</summary>
    public bool IsActive => m_isActive;

    /// <summary>Metres across.</summary>
    public float Width { get; protected set; } = 2.5f;

    /// <summary>Seconds that a place in the trail lasts.</summary>
    protected abstract float TrailLifetime { get; }

    /// <summary>Whether the racer leaves a trail now.</summary>
    protected abstract bool TrailValidToBeActive { get; }

    public virtual void Initialise(Character owner) => Owner = owner;

    /// <summary>Whether a racer is within the trail's width.</summary>
    public bool IsInTrail(Character character)
    {
        float reach = Width / 2;
        for (int i = 0; i + 1 < m_pieces.Count; i++)
        {
            Vector3 from = i == 0 ? OldestEnd() : m_pieces[i].Position, foot = character.Transform.Position;
            if (Vector3Extensions.ProjectPointOnLine(from, m_pieces[i + 1].Position, ref foot) && foot.WithinTolerance(character.Transform.Position, reach))
            {
                return true;
            }
        }
        return false;
    }

    protected abstract bool CharacterCanEnterTrail(Character character);

    /// <summary>A racer is inside; comes every frame.</summary>
    protected abstract void UpdateCharacterInTrail(Character character, bool isStart);

    protected abstract void OnCharacterTrailExit(Character character);

    /// <summary>Somebody is inside, after a while without anybody.</summary>
    protected abstract void OnCharacterTrailEntered();

    protected abstract void OnCharacterTrailEmpty();

    protected override void Update()
    {
        if (Owner == null)
        {
            return;
        }
        bool active = TrailValidToBeActive;
        if (active != m_isActive)
        {
            m_isActive = active;
            m_pieces.Clear();
            StopTrail();
        }
        if (m_isActive)
        {
            Record();
            FindRacersInside();
        }
    }

    protected override void OnDisable()
    {
        if (Owner != null && Owner.SessionPlayer is not null)
        {
            StopTrail();
        }
    }

    /// <summary>The last piece follows the racer; a new one begins where it turns or enters another part of the track.</summary>
    private void Record()
    {
        Vector3 place = Owner.Emitters.GetPosition(m_emitterLocation);
        int chunk = Owner.TrackMovementController.CurrentTrackPiece!.ChunkID;
        Vector3 forward = Owner.Transform.Forward;
        bool turned = m_pieces.Count > 0 && Time.Now - m_pieces[^1].SpawnTime >= m_minInterval && Maths.Angle(forward, m_forwardAtPiece) > m_minAccumulatedAngle;
        if (m_pieces.Count < 2 || turned || m_pieces[^1].ChunkIndex != chunk)
        {
            m_pieces.Add(new TrailPiece(place, chunk, Time.Now));
            m_forwardAtPiece = forward;
        }
        m_pieces[^1] = m_pieces[^1] with { Position = place };
        while (m_pieces.Count > 2 && Time.Now > m_pieces[1].SpawnTime + TrailLifetime)
        {
            m_pieces.RemoveAt(0);
        }
    }

    /// <summary>The oldest piece shrinks towards the next one as it fades.</summary>
    private Vector3 OldestEnd()
    {
        double expires = m_pieces[0].SpawnTime + TrailLifetime, lasts = m_pieces[1].SpawnTime - m_pieces[0].SpawnTime;
        float gone = Time.Now <= expires || lasts <= 0 ? 0 : Maths.Clamp01((float)((Time.Now - expires) / lasts));
        return Vector3.Lerp(m_pieces[0].Position, m_pieces[1].Position, gone);
    }

    private void FindRacersInside()
    {
        bool wasEmpty = m_trailCharacters.Count == 0;
        IReadOnlyList<Character> racers = RaceCharactersManager.Instance!.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
            if (other == Owner || !CharacterCanEnterTrail(other))
            {
                continue;
            }
            bool wasInside = m_trailCharacters.Contains(other);
            if (IsInTrail(other))
            {
                if (!wasInside)
                {
                    m_trailCharacters.Add(other);
                }
                UpdateCharacterInTrail(other, isStart: !wasInside);
            }
            else if (wasInside)
            {
                m_trailCharacters.Remove(other);
                OnCharacterTrailExit(other);
            }
        }
        if (wasEmpty && m_trailCharacters.Count > 0)
        {
            OnCharacterTrailEntered();
        }
        else if (!wasEmpty && m_trailCharacters.Count == 0)
        {
            OnCharacterTrailEmpty();
        }
    }

    private void StopTrail()
    {
        if (m_trailCharacters.Count == 0)
        {
            return;
        }
        OnCharacterTrailEmpty();
        m_trailCharacters.ForEach(OnCharacterTrailExit);
        m_trailCharacters.Clear();
    }

    /// <summary>A bend of a trail.</summary>
    public readonly record struct TrailPiece(Vector3 Position, int ChunkIndex, double SpawnTime);
}
