using Corvane.Meta.Roster;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Marks a driver who goes together with others of a team.</summary>
public sealed class ViewCharacterSynergy : ViewBase<ViewCharacterSynergyParameters>
{
    public Bindable<bool> HasSynergy { get; } = new();

    public Bindable<bool> HasPartialSynergy { get; } = new();

    public Bindable<bool> HasFullSynergy { get; } = new();

    protected override void OnSetup(ViewCharacterSynergyParameters parameters)
    {
        CharactersManager.SynergyLevel level = CharactersManager.GetSynergyOf(parameters.CharacterID, parameters.Team);
        HasSynergy.Value = level != CharactersManager.SynergyLevel.None;
        HasPartialSynergy.Value = level == CharactersManager.SynergyLevel.Partial;
        HasFullSynergy.Value = level == CharactersManager.SynergyLevel.Full;
    }
}
