using Corvane.Data.Progress;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <param name="place">The place.</param>
/// <param name="buttonPressCallback">Hears that it is chosen.</param>
public sealed class ViewLocationParameters(LocationDefinition place, Action<Location> buttonPressCallback) : ViewParameters
{
    public LocationDefinition Place => place;

    public Action<Location> ButtonPressCallback => buttonPressCallback;
}
