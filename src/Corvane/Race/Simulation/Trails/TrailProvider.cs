using Corvane.Race.Presentation;

namespace Corvane.Race.Simulation;

/// <summary>A ribbon behind a racer that lasts a few seconds, and knows who drives inside it.</summary>
public abstract class TrailProvider : Component
{
    private readonly float m_minInterval = 0.25f;
    private readonly float m_minAccumulatedAngle = 5;
    private readonly CharacterEmitters.Location m_emitterLocation = CharacterEmitters.Location.Rear;
    private readonly TrailAnimator? m_trailAnimator;

    /// <summary>Whether the trail lights up while somebody drives in it, and not for another reason.</summary>
    private readonly bool m_lightsUpInUse = true;
    private readonly ProceduralTrailGenerator m_trailGenerator = null!;
    private readonly Renderer? m_trailRenderer;
    private readonly List<TrailPiece> m_pieces = new(64);
    private readonly List<Character> m_trailCharacters = new(8);
    private float m_widthVisual = 1.75f;
    private float m_widthLogic = 2.5f;
    private float m_timer;
    private Vector3 m_forwardAtPiece;
    private bool m_isActive;
    private bool m_trailShowing;

    public Character Owner { get; private set; } = null!;

    /// <summary>Whether the trail grows on behind its owner; what is there lasts on without.</summary>
    public bool AttachedToOwner
    {
        get;
        set
        {
            field = value;
            if (!value)
            {
                m_trailGenerator.Release();
            }
        }
    }

    /// <summary>The bends of the trail, the oldest first; the last one follows the racer.</summary>
    public IReadOnlyList<TrailPiece> Pieces => m_pieces;

    /// <summary>Metres across, as it is seen.</summary>
    public float WidthVisual => m_widthVisual;

    public TrailAnimator? TrailAnimator => m_trailAnimator;

    public Renderer? TrailRenderer => m_trailRenderer;

    /// <summary>Seconds that a place in the trail lasts.</summary>
    protected abstract float TrailLifetime { get; }

    /// <summary>Whether there is a trail now.</summary>
    protected abstract bool TrailValidToBeActive { get; }

    private int CurrentChunkId => Owner.TrackMovementController.CurrentTrackPiece?.ChunkID ?? -1;

    public virtual void Initialise(Character owner)
    {
        Owner = owner;
        Reset(active: false);
    }

    /// <summary>Begins anew behind the owner, or ends the trail.</summary>
    public void Reset(bool active)
    {
        m_pieces.Clear();
        m_trailGenerator.Clear();
        (m_isActive, AttachedToOwner) = (active, active);
        m_trailGenerator.SceneObject.SetActive(active);
        if (Owner == null)
        {
            return;
        }
        if (active)
        {
            Owner.Emitters.Attach(m_emitterLocation, Transform);
            m_trailGenerator.Initialise(TrailLifetime, m_widthVisual);
        }
        else
        {
            Owner.Emitters.Detach(m_emitterLocation, Transform);
        }
    }

    /// <summary>Whether a racer is within the trail's width.</summary>
    public bool IsInTrail(Character character)
    {
        float reach = m_widthLogic / 2;
        for (int i = 0; i + 1 < m_pieces.Count; i++)
        {
            Vector3 from = i == 0 ? OldestEnd() : m_pieces[i].Position, way = m_pieces[i + 1].Position - from;
            float length = way.Length();
            Vector3 to = character.Transform.Position - from;
            float along = length < 1e-4f ? -1 : Vector3.Dot(to, way) / length;
            if (along >= 0 && along <= length && (to - (way * (along / length))).LengthSquared() < reach * reach)
            {
                return character != Owner;
            }
        }
        return false;
    }

    protected void SetWidths(float visual, float logic) => (m_widthVisual, m_widthLogic) = (visual, logic);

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
            Reset(active);
        }
        if (m_isActive)
        {
            m_timer = Math.Max(m_timer - Time.Delta, 0);
            if (AttachedToOwner)
            {
                Record();
            }
            m_trailGenerator.UpdateTrailLifetime(TrailLifetime);
            DropExpired();
            FindRacersInside();
        }
        else if (m_trailShowing)
        {
            StopTrail();
        }
    }

    protected override void OnDisable()
    {
        if (Owner != null && Owner.SessionPlayer is not null && m_trailShowing)
        {
            StopTrail();
        }
    }

    /// <summary>The last piece follows the racer; a new one begins where it turns or enters another part of the track.</summary>
    private void Record()
    {
        var newest = new TrailPiece(Owner.Emitters.GetPosition(m_emitterLocation), CurrentChunkId, Time.Now);
        Vector3 forward = Owner.Transform.Forward;
        bool turned = m_timer == 0 && Maths.Angle(forward, m_forwardAtPiece) > m_minAccumulatedAngle;
        if (m_pieces.Count < 2 || turned || m_pieces[^2].ChunkIndex != newest.ChunkIndex)
        {
            m_pieces.Add(newest);
            (m_timer, m_forwardAtPiece) = (m_minInterval, forward);
        }
        m_pieces[^1] = newest;
    }

    private void DropExpired()
    {
        while (m_pieces.Count > 1 && Time.Now > m_pieces[1].SpawnTime + TrailLifetime)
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
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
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
        if (m_trailShowing && m_trailCharacters.Count == 0)
        {
            StopTrail();
        }
        else if (!m_trailShowing && m_trailCharacters.Count > 0)
        {
            StartTrail();
        }
    }

    private void StartTrail()
    {
        OnCharacterTrailEntered();
        m_trailShowing = true;
        if (m_lightsUpInUse)
        {
            m_trailAnimator.OrNull()?.PlayIn();
        }
    }

    private void StopTrail()
    {
        OnCharacterTrailEmpty();
        m_trailShowing = false;
        foreach (Character racer in m_trailCharacters)
        {
            OnCharacterTrailExit(racer);
        }
        m_trailCharacters.Clear();
        if (m_lightsUpInUse)
        {
            m_trailAnimator.OrNull()?.PlayOut();
        }
    }

    /// <summary>A bend of a trail.</summary>
    public readonly record struct TrailPiece(Vector3 Position, int ChunkIndex, double SpawnTime);
}
