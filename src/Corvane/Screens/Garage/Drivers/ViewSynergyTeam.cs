using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>With whom a driver goes together well, and what all of them in one team earn.</summary>
public sealed class ViewSynergyTeam : ViewBase<ViewSynergyTeamParameters>
{
    /// <summary>A window for the face of each team-mate.</summary>
    private readonly Image[] m_teammates = [];

    public Bindable<string> TeamName { get; } = new("");

    public Bindable<string> PerkDescription { get; } = new("");

    protected override void OnSetup(ViewSynergyTeamParameters parameters)
    {
        SynergyTeamDefinition team = parameters.SynergyTeamDefinition;
        (TeamName.Value, PerkDescription.Value) = (team.TeamName, team.TeamPerkDescription);
        Characters own = parameters.BaseCharacterDefinition.VariantBaseID;
        Characters[] others = [.. CharactersManager.Instance!.ClientVisibleCharacterIDs.Where(driver =>
            CharactersManager.SynergyTeamContainsCharacter(team.SynergyTeam, driver) && !CharactersManager.DoVariantBasesMatch(driver, own))];
        for (int i = 0; i < m_teammates.Length; i++)
        {
            m_teammates[i].SceneObject.SetActive(i < others.Length);
            m_teammates[i].Sprite = i < others.Length ? DriverPortraits.GetFace(others[i]) : null;
        }
    }
}
