using Corvane.Data.Racing;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Where everybody races alone and friends may drive the same kart, a pennant has the colour by which the race display knows the racer.</summary>
public sealed class SoloPennant : Component
{
    private readonly ModelView m_view = null!;

    /// <summary>The pennants there are.</summary>
    private readonly string[] m_pennants = [];

    /// <summary>The colours of their cloths, in the same order.</summary>
    private readonly Colour[] m_colours = [];

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnEnterSynchronizing, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnEnterSynchronizing()
    {
        if (RaceModeDefinition.Get(RaceScene.Session.RaceMode) is { CharactersPerTeam: 1, Teams: > 1 } && GetComponentInParent<Character>()?.SessionPlayer is { } player)
        {
            // the nearest, since an older server may give the teams their colours in another order
            Colour known = TeamColours.Of(player.TeamID);
            m_view.Show(m_pennants.Zip(m_colours).MinBy(one => Difference(one.Second, known)).First);
        }
    }

    private static float Difference(Colour one, Colour other) => Math.Abs(one.R - other.R) + Math.Abs(one.G - other.G) + Math.Abs(one.B - other.B);
}
