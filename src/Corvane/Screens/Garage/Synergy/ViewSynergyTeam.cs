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
    private readonly int m_maximumTeammatesToShow = 3;

    /// <summary>Whether the driver itself stands among them.</summary>
    private readonly bool m_countBaseCharacterAsTeammate;

    /// <summary>Whether those are left out who belong to another team first.</summary>
    private readonly bool m_primaryTeamOnly;

    public Bindable<string> TeamName { get; } = new("");

    public Bindable<string> PerkName { get; } = new("");

    public Bindable<string> PerkDescription { get; } = new("");

    public Bindable<Sprite?> PerkIcon { get; } = new();

    public Bindable<Sprite?> Background { get; } = new();

    protected override void OnSetup(ViewSynergyTeamParameters parameters)
    {
        SynergyTeamDefinition team = parameters.SynergyTeamDefinition;
        (TeamName.Value, PerkName.Value, PerkDescription.Value, PerkIcon.Value) = (team.TeamName, team.TeamPerkName, team.TeamPerkDescription, team.TeamPerkIcon.Asset<Sprite>());
        Background.Value = team.BackgroundImage.Asset<Sprite>();
        // a team has room for one of a driver and its variants, so they share a face
        CharacterDefinition[][] others =
        [
            .. from driver in CharacterDefinition.GetAll()
               where (m_primaryTeamOnly ? driver.SynergyTeams.Take(1) : driver.SynergyTeams).Contains(team.SynergyTeam)
                   && (m_countBaseCharacterAsTeammate || driver.VariantBaseID != parameters.BaseCharacterDefinition.VariantBaseID)
               group driver by driver.VariantBaseID into likes
               select likes.ToArray(),
        ];
        for (int i = 0; i < m_teammateViews.Length; i++)
        {
            Characters shown = i < others.Length ? others[i][0].CharacterID : 0;
            m_teammateViews[i].SetActive(i < Math.Clamp(others.Length, m_minimumTeammatesToShow, m_maximumTeammatesToShow));
            m_teammateViews[i].Refresh(new ViewSynergyTeammateParameters(shown)
            {
                Available = i < others.Length && others[i][0].VisibleToPlayer,
                IncludesVariants = i < others.Length && others[i].Length > 1,
            });
        }
    }

    protected override void OnShutdown() => Array.ForEach(m_teammateViews, view => view.Shutdown());
}
