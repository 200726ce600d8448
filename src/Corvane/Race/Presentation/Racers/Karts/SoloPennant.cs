using Corvane.Data.Racing;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Where everybody races alone and friends may drive the same kart, a pennant has the colour by which the race display knows the racer.</summary>
public sealed class SoloPennant : Component
{
    private readonly ModelView m_view = null!;

    protected override void OnEnable() => QXEventDispatch.RegisterInterest("OnEnterSynchronizing", this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnEnterSynchronizing()
    {
        if (RaceModeDefinition.Get(RaceScene.Session.RaceMode) is { CharactersPerTeam: 1, Teams: > 1 } && GetComponentInParent<Character>()?.SessionPlayer is { } player)
        {
            m_view.Show(TeamColours.AsSeen(player.TeamID) switch
            {
                Team.TeamA => "pennant_own",
                Team.TeamB => "pennant_rival",
                Team.TeamC => "pennant_third",
                _ => "pennant_fourth",
            });
        }
    }
}
