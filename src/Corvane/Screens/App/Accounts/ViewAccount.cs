/*
 * Fills the name, level and trophies of one player from the parameters at each setup.
 */
using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>What tells one account from another: the name, and how far it has come.</summary>
public sealed class ViewAccount : ViewBase<ViewAccountParameters>
{
    public Bindable<string> PlayerName { get; } = new();

    public Bindable<string> Level { get; } = new();

    public Bindable<string> Trophies { get; } = new();

    protected override void OnSetup(ViewAccountParameters parameters)
    {
        // An empty name, the default of ViewAccountParameters, gives way to a label with the
        // account's id, so that an account without a nickname can still be told from another.
        PlayerName.Value = parameters.Name.Length > 0 ? parameters.Name : StringTable.GetString("LABEL_SETTINGS_ACCOUNT_ID", parameters.Player.AccountIdString);
        Level.Value = StringTable.GetString("LABEL_LEVEL", parameters.Player.GetResourceAmount(Tarvo.Enums.Resources.Level));
        Trophies.Value = LanguageUtils.FormatNumber(parameters.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies));
    }
}
