using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A team of the player's, and how well its drivers go together.</summary>
public sealed class ViewCharacterLoadout : ViewLoadout<ViewCharacterLoadoutParameters, ViewCharacterState>
{
    public Bindable<bool> HasSynergy { get; } = new();

    /// <summary>Some of the team, or all of it, go together.</summary>
    public Bindable<bool> PartialSynergy { get; } = new();

    public Bindable<bool> FullSynergy { get; } = new();

    public Bindable<string> SynergyText { get; } = new("");

    public Bindable<Sprite?> SynergySign { get; } = new();

    /// <summary>The synergy team that most of the drivers belong to, with their number, and its sign, which is that of the perk as soon as they have it. Empty when there is none.</summary>
    public static (string Text, Sprite? Sign) DescribeSynergy(IReadOnlyList<Characters> drivers)
    {
        (CharactersManager.SynergyLevel level, SynergyTeam id) = CharactersManager.GetSynergyForLoadout(drivers);
        return level == CharactersManager.SynergyLevel.None || SynergyTeamDefinition.Get(id) is not { } team
            ? ("", null)
            : ($"{team.TeamName} {(int)level + 1}/{drivers.Count}", (level == CharactersManager.SynergyLevel.Full ? team.TeamPerkIcon : "icon_team").Asset<Sprite>());
    }

    protected override void OnSetup(ViewCharacterLoadoutParameters parameters)
    {
        Characters[] team = [.. parameters.CharacterSlots.Select(slot => slot.Character)];
        bool showsSynergy = parameters.ShowSynergy && !parameters.SoloMode;
        (SynergyText.Value, SynergySign.Value) = DescribeSynergy(showsSynergy ? team : []);
        CharactersManager.SynergyLevel level = showsSynergy ? CharactersManager.GetSynergyForLoadout(team).Level : CharactersManager.SynergyLevel.None;
        HasSynergy.Value = level != CharactersManager.SynergyLevel.None;
        PartialSynergy.Value = level == CharactersManager.SynergyLevel.Partial;
        FullSynergy.Value = level == CharactersManager.SynergyLevel.Full;
        Show([.. from driver in team.Take(parameters.SoloMode ? 1 : team.Length)
                 select new ViewCharacterDefinitionParameters(driver) { SynergyLevel = showsSynergy ? CharactersManager.GetSynergyOf(driver, team) : CharactersManager.SynergyLevel.None }]);
    }
}
