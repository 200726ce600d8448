using Corvane.Data.Store;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>The name of a tab of the store.</summary>
public sealed class ViewStoreSubPage : ViewBase<ViewStoreSubPageParameters>
{
    private StoreSubPages m_storeSubPageIdentifier;

    public event Action<StoreSubPages>? OnOpened;

    public Bindable<string> Header { get; } = new("");

    /// <summary>This tab is the open one.</summary>
    public Bindable<bool> ActivePage { get; } = new();

    public void OpenPage() => OnOpened?.Invoke(m_storeSubPageIdentifier);

    protected override void OnSetup(ViewStoreSubPageParameters parameters) => (m_storeSubPageIdentifier, Header.Value) = (parameters.Definition.StoreSubPage, parameters.Definition.Header ?? "");
}
