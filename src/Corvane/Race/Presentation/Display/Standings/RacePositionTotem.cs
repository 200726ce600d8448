using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Lists all racers in the order of the race, once there is one. The rows are made before, so that the start is as smooth as the rest.</summary>
public sealed class RacePositionTotem : RacersView
{
    private readonly string m_totemPositionTemplate = "race_order_row";
    private readonly float m_rowHeight = 68;
    private readonly CanvasGroup m_group = null!;
    private readonly List<ViewTotemPosition> m_totemPositionViews = [];

    protected override void SetUp(RaceCharactersManager racers)
    {
        SceneObject template = Resources.Load<SceneObject>(m_totemPositionTemplate)!;
        foreach (Character character in m_totemPositionViews.Count == 0 ? racers.Characters : [])
        {
            if (character.SessionPlayer is { IsParticipant: true })
            {
                ViewTotemPosition view = Instantiate(template, Transform).GetComponent<ViewTotemPosition>()!;
                view.Setup(character);
                m_totemPositionViews.Add(view);
            }
        }
    }

    /// <summary>In every frame: the large number of the player's place changes at once, too.</summary>
    protected override void Update()
    {
        m_group.Alpha = RaceScene.Session.GameState >= Session.GameStateType.Running ? 1 : 0;
        for (int i = 0; i < m_totemPositionViews.Count; i++)
        {
            m_totemPositionViews[i].UpdatePosition(m_rowHeight);
        }
    }
}
