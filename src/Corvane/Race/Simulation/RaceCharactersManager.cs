using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Knows the racers of a race and their order.</summary>
[ExecutionOrder(-50)]
public sealed class RaceCharactersManager : ComponentSingleton<RaceCharactersManager>
{
    private readonly List<Character> m_characters = [];
    private readonly List<(int Index, float Distance, long Time)> m_participantDistances = [];
    private int[] m_participantPositions = [];
    private int[] m_participantPreviousPositions = [];

    /// <summary>The player's racer, or null before it is there.</summary>
    public Character? Player { get; private set; }

    /// <summary>All racers in the order in which they were made.</summary>
    public IReadOnlyList<Character> Characters => m_characters;

    /// <summary>The session indices of the racers, the first one first.</summary>
    public ReadOnlySpan<int> ParticipantPositions => m_participantPositions;

    /// <summary>Takes a racer in that was made from its template.</summary>
    public Character InitialiseCharacter(SceneObject sceneObject, int index, bool isPlayer)
    {
        sceneObject.Transform.SetParent(Transform);
        Character character = sceneObject.GetComponentInChildren<Character>(true)!;
        character.Setup(index, sceneObject.GetComponentInChildren<ControllerCharacter>(true)!);
        m_characters.Add(character);
        Player = isPlayer ? character : Player;
        return character;
    }

    /// <summary>All racers exist: completes each of them.</summary>
    public void CharacterLoadingComplete()
    {
        m_participantDistances.Clear();
        foreach (Character character in m_characters)
        {
            character.Initialise(0, 0, [], RaceCollisionType.SoftCollision);
            if (character.SessionPlayer!.IsParticipant)
            {
                m_participantDistances.Add((character.CharacterSessionIndex, 0, 0));
            }
        }
        m_participantPositions = new int[m_participantDistances.Count];
        m_participantPreviousPositions = new int[m_participantDistances.Count];
    }

    public Character? GetCharacterFromSessionIndex(int index)
    {
        foreach (Character character in m_characters)
        {
            if (character.CharacterSessionIndex == index)
            {
                return character;
            }
        }
        return null;
    }

    /// <summary>The leader of a team, or null.</summary>
    public Character? GetDominantPlayerForTeam(Team team)
    {
        foreach (Character character in m_characters)
        {
            if (character.IsDominant && character.SessionPlayer!.TeamID == team)
            {
                return character;
            }
        }
        return null;
    }

    /// <summary>A racer's place, 0 for the first; -1 when it has none.</summary>
    public int GetParticipantPositionByIndex(int characterSessionIndex) => Array.IndexOf(m_participantPositions, characterSessionIndex);

    /// <summary>The racer in the lead among all but one; -1 when there is none.</summary>
    public int GetLeadingSoloParticipant(int excludingIndex = -1)
    {
        foreach (int index in m_participantPositions)
        {
            if (index != excludingIndex)
            {
                return index;
            }
        }
        return -1;
    }

    /// <summary>Of the leaders of the first two teams the one ahead; -1 as long as nobody is.</summary>
    public int GetLeadingTeamCaptainIndex()
    {
        if (GetDominantPlayerForTeam(Team.TeamA) is not { } a || GetDominantPlayerForTeam(Team.TeamB) is not { } b || m_participantPositions.Length == 0)
        {
            return -1;
        }
        (int indexA, int indexB) = (a.CharacterSessionIndex, b.CharacterSessionIndex);
        return GetParticipantPositionByIndex(indexA) < GetParticipantPositionByIndex(indexB) ? indexA : indexB;
    }

    /// <summary>Stops the race, or lets it go on.</summary>
    public void PauseGame(bool paused)
    {
        foreach (Character character in m_characters)
        {
            character.EnableMovement(!paused);
        }
        if (paused)
        {
            TimeScaler.FreezeGame();
        }
        else
        {
            TimeScaler.UnfreezeGame();
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnGamePause", this);
        QXEventDispatch.RegisterInterest("OnFinishedRaceCountdown", this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        TimeScaler.UnfreezeGame();
        base.OnDestroy();
    }

    protected override void LateUpdate()
    {
        if (SessionManager.CurrentSession is { IsRunning: true } session && m_participantDistances.Count > 0)
        {
            UpdatePositions(session);
            CheckOvertaking(session.PlayerIndex);
        }
    }

    private void Event_OnGamePause() => PauseGame(true);

    private void Event_OnFinishedRaceCountdown() => PauseGame(false);

    /// <summary>Orders the racers by what they still have to go; those who are through, by their time.</summary>
    private void UpdatePositions(Session session)
    {
        for (int i = 0; i < m_participantDistances.Count; i++)
        {
            int index = m_participantDistances[i].Index;
            m_participantDistances[i] = (index, RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(index), session.GetPlayer(index)!.FinalTime);
        }
        m_participantDistances.Sort(static (a, b) => a.Distance <= 0 && b.Distance <= 0 ? a.Time.CompareTo(b.Time) : a.Distance.CompareTo(b.Distance));
        for (int i = 0; i < m_participantPositions.Length; i++)
        {
            m_participantPositions[i] = m_participantDistances[i].Index;
        }
    }

    private void CheckOvertaking(int playerIndex)
    {
        bool leads = m_participantPositions[0] == playerIndex, led = m_participantPreviousPositions[0] == playerIndex;
        if (leads != led)
        {
            QXEventDispatch.GenerateEvent(leads ? "PlayerEnterFirstPlace" : "PlayerExitFirstPlace");
        }
        int pending = -1;
        for (int i = 0; i < m_participantPositions.Length; i++)
        {
            int now = m_participantPositions[i];
            if (now != m_participantPreviousPositions[i])
            {
                if (pending < 0)
                {
                    pending = now;
                }
                else
                {
                    GetCharacterFromSessionIndex(pending)?.HasOvertakenCharacterIndex(now);
                    pending = -1;
                }
            }
            m_participantPreviousPositions[i] = now;
        }
    }
}
