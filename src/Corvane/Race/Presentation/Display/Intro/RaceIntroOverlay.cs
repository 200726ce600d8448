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
    private readonly EngineEvent m_onRoadShown = new();
    private readonly EngineEvent m_onEnded = new();

    private static bool IsTeamRace => RaceScene.Session.RaceMode == RaceMode.Team2P;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnRaceIntroStarted, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceIntroShot, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceIntroEnded, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceIntroStarted()
    {
        m_display.Alpha = 0;
        if (IsTeamRace && RaceScene.Session is { LocalPlayer: { } player })
        {
            Team rivals = player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA;
            m_ownColours.SetTeam(player.TeamID);
            m_rivalColours.SetTeam(rivals);
            (m_ownShape.Sprite, m_rivalShape.Sprite) = (TeamColours.ShapeOf(player.TeamID), TeamColours.ShapeOf(rivals));
        }
    }

    /// <summary>The look at the road shows the teams from behind: there they are named on the grid itself.</summary>
    private void Event_OnRaceIntroShot(IntroShot shot)
    {
        if (!IsTeamRace)
        {
            return;
        }
        SetRibbons(shot.m_namesRivals, shot.m_namesOwnTeam);
        if (!shot.m_namesRivals && !shot.m_namesOwnTeam)
        {
            m_onRoadShown.Invoke();
        }
    }

    private void Event_OnRaceIntroEnded()
    {
        m_display.Alpha = 1;
        SetRibbons(rivals: false, ownTeam: false);
        m_onEnded.Invoke();
    }

    /// <summary>Once no team is named any more, no racer is either.</summary>
    private void SetRibbons(bool rivals, bool ownTeam)
    {
        if (!rivals && !ownTeam)
        {
            foreach (Character racer in RaceScene.Racers.Characters)
            {
                racer.SetIndicatorVisible(false);
            }
        }
        m_ownTeam.SetActive(ownTeam);
        m_rivals.SetActive(rivals);
    }
}
