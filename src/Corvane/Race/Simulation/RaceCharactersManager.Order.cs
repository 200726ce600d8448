using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public sealed partial class RaceCharactersManager
{
    private readonly List<(int Index, float Distance, long Time)> m_participantDistances = [];
    private int[] m_participantPositions = [];
    private int[] m_participantPreviousPositions = [];

    /// <summary>The session indices of the racers, the first one first.</summary>
    public ReadOnlySpan<int> ParticipantPositions => m_participantPositions;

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

    /// <summary>Which of the two teams' leaders is ahead; -1 when one is missing.</summary>
    public int GetLeadingTeamCaptainIndex()
    {
        if (m_participantPositions.Length == 0 || GetDominantPlayerForTeam(Team.TeamA) is not { } first || GetDominantPlayerForTeam(Team.TeamB) is not { } second)
        {
            return -1;
        }
        bool firstLeads = GetParticipantPositionByIndex(first.CharacterSessionIndex) < GetParticipantPositionByIndex(second.CharacterSessionIndex);
        return firstLeads ? first.CharacterSessionIndex : second.CharacterSessionIndex;
    }

    private void ResetOrder()
    {
        m_participantDistances.Clear();
        foreach (Character character in m_participants)
        {
            m_participantDistances.Add((character.CharacterSessionIndex, 0, 0));
        }
        m_participantPositions = new int[m_participantDistances.Count];
        m_participantPreviousPositions = new int[m_participantDistances.Count];
        Array.Fill(m_participantPreviousPositions, -1);
    }

    /// <summary>
    /// Orders the racers by what they still have to go; those who are through, by their time. Whoever crosses the line gets its time a little
    /// later, and until then comes after all who have one.
    /// </summary>
    private void UpdateOrder(Session session)
    {
        for (int i = 0; i < m_participantDistances.Count; i++)
        {
            int index = m_participantDistances[i].Index;
            m_participantDistances[i] = (index, RaceScene.Road.GetCharacterDistanceFromEnd(index), session.GetPlayer(index) is { FinalTime: > 0 and var time } ? time : long.MaxValue);
        }
        m_participantDistances.Sort(static (a, b) =>
        {
            int order = a.Distance <= 0 && b.Distance <= 0 ? a.Time.CompareTo(b.Time) : a.Distance.CompareTo(b.Distance);
            return order != 0 ? order : a.Index.CompareTo(b.Index);
        });
        for (int i = 0; i < m_participantPositions.Length; i++)
        {
            m_participantPositions[i] = m_participantDistances[i].Index;
        }
    }

    /// <summary>Those who start side by side change places by a hair at first, which is no overtaking.</summary>
    private void CheckOvertaking(int playerIndex, bool hasLeftGrid)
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
            if (hasLeftGrid && m_participantPreviousPositions[i] >= 0 && now != m_participantPreviousPositions[i])
            {
                if (pending < 0)
                {
                    pending = now;
                }
                else
                {
                    GetCharacterFromSessionIndex(pending).OrNull()?.HasOvertakenCharacterIndex(now);
                    pending = -1;
                }
            }
            m_participantPreviousPositions[i] = now;
        }
    }
}
