using Corvane.Data.Drivers;
using Corvane.Race.Net;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>What a race has done for the rank of one driver. Who has enough for the next one is said to be ready.</summary>
public sealed class RaceRankView : Component
{
    private readonly ViewCharacterRankWithDelta m_rank = null!;
    private Characters m_driver;

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<string> DriverName { get; } = new("");

    /// <summary>The experience gained, or that the driver is ready.</summary>
    public Bindable<string> Gain { get; } = new("");

    /// <summary>Leads to where the next rank is taken.</summary>
    public void Action_ShowRank() => GetComponentInParent<RaceResultOverlay>()!.LeaveFor(() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.team_info, new DriverInfoPageParameters(m_driver)));

    public void Show(RankGain gain)
    {
        m_driver = gain.Driver;
        (Face.Value, DriverName.Value) = (DriverPortraits.GetFace(gain.Driver), CharacterDefinition.Get(gain.Driver)!.Name);
        m_rank.Refresh(new ViewCharacterRankWithDeltaParameters(gain.Driver, gain.Before, gain.After.XP - gain.Before.XP));
        ShowAt(0);
    }

    /// <param name="share">From 0, before the race, to 1.</param>
    public void ShowAt(float share)
    {
        m_rank.ShowRankAtProgress(share);
        Gain.Value = m_rank.CanRankUp ? m_rank.CurrentXP : m_rank.DeltaXP;
    }
}
