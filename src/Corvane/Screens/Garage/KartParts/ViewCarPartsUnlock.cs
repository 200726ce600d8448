using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Names the parts that a player has just got: one by its name, several by whom they fit and what they are good for.</summary>
public sealed class ViewCarPartsUnlock : ViewBase<ViewCarPartsUnlockParameters>
{
    public Bindable<string> Title { get; } = new("");

    protected override void OnSetup(ViewCarPartsUnlockParameters parameters) => Title.Value = parameters.CarParts is [var single]
        ? CarPartDefinition.Get(single)!.Name
        : StringTable.GetString("TITLE_NEW_KART_PARTS", CharacterDefinition.Get(parameters.Character)!.Name, CarPartCategoryDefinition.Get(parameters.CarPartCategory)?.Name ?? "");
}
