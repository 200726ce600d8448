using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Events;

/// <summary>Tells the player that an event has a driver among its rewards.</summary>
public sealed class CharacterRewardAlertDialog : GuiPageContent<CharacterRewardAlertDialogParameters>
{
    private readonly string m_alertStringID = "";

    public Bindable<Sprite?> CharacterSprite { get; } = new();

    public Bindable<string> AlertString { get; } = new("");

    protected override void OnShow(CharacterRewardAlertDialogParameters parameters)
    {
        CharacterSprite.Value = DriverPortraits.Get(parameters.Character);
        AlertString.Value = StringTable.GetString(m_alertStringID, CharacterDefinition.Get(parameters.Character)?.Name ?? "");
    }
}
