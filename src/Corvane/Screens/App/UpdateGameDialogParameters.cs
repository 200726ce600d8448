using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>The account that was played here last; empty when there was none.</summary>
public sealed class UpdateGameDialogParameters(string cachedAccountId) : GuiPageParameters
{
    public string CachedAccountId => cachedAccountId;
}
