namespace Corvane.Ui.Framework;

/// <summary>A page that was asked for. The same page may wait twice, with something else to show.</summary>
public sealed class GuiPageRecord<T>(int identifier, GuiPageParameters? data, Action<T>? onLoaded) where T : GuiPage
{
    public int Identifier => identifier;

    public GuiPageParameters? Data => data;

    /// <summary>Hears of the page before it is shown.</summary>
    public Action<T>? OnLoaded => onLoaded;
}
