using Corvane.Data.Store;

namespace Corvane.Screens.Store;

/// <summary>The tab that is named.</summary>
public sealed class ViewStoreSubPageParameters(StoreSubPageDefinition definition) : ViewParameters
{
    public StoreSubPageDefinition Definition => definition;
}
