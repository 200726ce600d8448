using ClientDataApi;
using Corvane.Data;

namespace Corvane.Ui.Kit;

/// <summary>Small services that many views share.</summary>
public static class ZKRUIUtils
{
    /// <summary>Turns a colour of the game's data, with parts up to 255, into one to draw with.</summary>
    public static Colour ConvertFromAPIColorToEngineColor(Color colour) => colour.ToColour();
}
