using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Feedback;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>One racer's row in the order.</summary>
public sealed class ViewTotemPosition : Component
{
    private readonly DriverFace m_characterIcon = null!;
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly EmoteElement m_emote = null!;
    private readonly Text m_playerPositionString = null!;

    /// <summary>Tell who drives; where everybody races alone, nobody needs to know.</summary>
    private readonly SceneObject m_cpuSceneObject = null!;
    private readonly SceneObject m_humanSceneObject = null!;
    private readonly SceneObject m_localDominant = null!;

    /// <summary>Marks the one whom the player has to beat for the team to win.</summary>
    private readonly SceneObject m_rivalDominant = null!;
    private readonly SceneObject m_others = null!;

    /// <summary>In a race with friends everybody wants to know who is where, and several may have the same driver.</summary>
    private readonly SceneObject m_friend = null!;
    private readonly Text m_friendName = null!;
    private Character m_character = null!;
    private int m_place = -1;
    private bool m_hasLeft;

    public void Setup(Character character)
    {
        m_character = character;
        SessionPlayer player = character.SessionPlayer!;
        m_characterIcon.Show(player);
        m_applyTeamColours.SetTeam(player.TeamID);
        m_emote.Player = player;
        m_localDominant.SetActive(player.IsFriendlyDominant);
        bool isTeamRace = RaceScene.Session.RaceMode == RaceMode.Team2P;
        bool isHuman = player.IsHuman && !m_hasLeft, leadsRivals = player == RaceScene.Session.RivalLeader && !m_hasLeft;
        bool isFriend = isHuman && !player.IsFriendlyDominant && !leadsRivals && RaceScene.Session.RaceType == RaceType.Private;
        m_others.SetActive(!player.IsFriendlyDominant && !isFriend);
        m_friend.SetActive(isFriend);
        m_friendName.Content = player.Name;
        m_rivalDominant.SetActive(leadsRivals);
        m_cpuSceneObject.SetActive(isTeamRace && !isHuman && !leadsRivals);
        m_humanSceneObject.SetActive(isTeamRace && isHuman && !player.IsFriendlyDominant && !leadsRivals && !isFriend);
        m_playerPositionString.Colour = Colour.Parse(player.IsFriendlyDominant ? "#0C2C36" : "#FFFFFF");
    }

    /// <summary>Moves the row to the racer's place. From the moment on in which its player is gone it is a computer driver's.</summary>
    public void UpdatePosition(float rowHeight)
    {
        if (m_character.SessionPlayer is { } player && player.HasLeft != m_hasLeft)
        {
            m_hasLeft = player.HasLeft;
            Setup(m_character);
            if (m_hasLeft)
            {
                FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(player.CharacterId, player.TeamID, StringTable.GetString("LABEL_HUD_FEEDBACK_HAS_LEFT", player.Name));
            }
        }
        int index = m_character.CharacterSessionIndex, found = RaceScene.Racers.GetParticipantPositionByIndex(index);
        int place = RaceScene.Session.GameState >= Session.GameStateType.Running && found >= 0 ? found : index;
        if (place != m_place)
        {
            m_place = place;
            m_playerPositionString.Content = RacePosition.RacePositionString(place + 1);
            ((RectTransform)Transform).AnchoredPosition = new Vector2(0, -place * rowHeight);
        }
    }
}
