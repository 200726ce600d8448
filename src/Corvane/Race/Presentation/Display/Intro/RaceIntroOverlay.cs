using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Names the two teams during the intro; the race display comes after it.</summary>
public sealed class RaceIntroOverlay : Component
{
    private readonly CanvasGroup m_display = null!;
    private readonly SceneObject m_rivals = null!;
    private readonly SceneObject m_ownTeam = null!;
    private readonly ApplyTeamColours m_rivalColours = null!;
    private readonly ApplyTeamColours m_ownColours = null!;
    private readonly Image m_rivalShape = null!;
    private readonly Image m_ownShape = null!;
    private readonly EngineEvent m_onEnded = new();

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnRaceIntroStarted", this);
        QXEventDispatch.RegisterInterest("OnRaceIntroShowsRoad", this);
        QXEventDispatch.RegisterInterest("OnRaceIntroEnded", this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceIntroStarted()
    {
        m_display.Alpha = 0;
        if (SessionManager.CurrentSession is { RaceMode: RaceMode.Team2P, LocalPlayer: { } player })
        {
            Team rivals = player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA;
            m_ownColours.SetTeam(player.TeamID);
            m_rivalColours.SetTeam(rivals);
            (m_ownShape.Sprite, m_rivalShape.Sprite) = (TeamColours.ShapeOf(player.TeamID), TeamColours.ShapeOf(rivals));
            SetRibbons(true);
        }
    }

    private void Event_OnRaceIntroShowsRoad() => SetRibbons(false);

    private void Event_OnRaceIntroEnded()
    {
        m_display.Alpha = 1;
        SetRibbons(false);
        m_onEnded.Invoke();
    }

    /// <summary>Both leaders bear their names as long as their teams are named.</summary>
    private void SetRibbons(bool shown)
    {
        foreach (Character character in RaceCharactersManager.Instance.OrNull()?.Characters ?? [])
        {
            character.SetIndicatorVisible(shown && character.IsDominant);
        }
        m_ownTeam.SetActive(shown);
        m_rivals.SetActive(shown);
    }
}
