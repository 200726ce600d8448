using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>With whom a driver goes together well, and what all of them in one team earn.</summary>
public sealed class ViewSynergyTeam : ViewBase<ViewSynergyTeamParameters>
{
    /// <summary>A place for each team-mate that can be shown.</summary>
    private readonly ViewSynergyTeammate[] m_teammateViews = [];

    /// <summary>So many places are shown even when nobody takes them.</summary>
    private readonly int m_minimumTeammatesToShow = 2;

    public Bindable<string> TeamName { get; } = new("");

    public Bindable<string> PerkName { get; } = new("");

    public Bindable<string> PerkDescription { get; } = new("");

    public Bindable<Sprite?> PerkIcon { get; } = new();

    protected override void OnSetup(ViewSynergyTeamParameters parameters)
    {
        SynergyTeamDefinition team = parameters.SynergyTeamDefinition;
        (TeamName.Value, PerkName.Value, PerkDescription.Value, PerkIcon.Value) = (team.TeamName, team.TeamPerkName, team.TeamPerkDescription, team.TeamPerkIcon.Asset<Sprite>());
        // a team has room for one of a driver and its variants, so they share a face
        CharacterDefinition[][] others =
        [
            .. from driver in CharacterDefinition.GetAll()
               where driver.SynergyTeams.Contains(team.SynergyTeam) && driver.VariantBaseID != parameters.BaseCharacterDefinition.VariantBaseID
               group driver by driver.VariantBaseID into likes
               select likes.ToArray(),
        ];
        for (int i = 0; i < m_teammateViews.Length; i++)
        {
            Characters shown = i < others.Length ? others[i][0].CharacterID : 0;
            m_teammateViews[i].SetActive(i < Math.Max(others.Length, m_minimumTeammatesToShow));
            m_teammateViews[i].Refresh(new ViewSynergyTeammateParameters(shown)
            {
                Available = i < others.Length && others[i][0].VisibleToPlayer,
                IncludesVariants = i < others.Length && others[i].Length > 1,
            });
        }
    }

    protected override void OnShutdown() => Array.ForEach(m_teammateViews, view => view.Shutdown());
}
