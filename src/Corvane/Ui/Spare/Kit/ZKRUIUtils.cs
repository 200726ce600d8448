using Corvane.Data;
using Corvane.Localisation;
using Tarvo.Enums;
using Color = ClientDataApi.Color;

namespace Corvane.Ui.Kit;

/// <summary>Small services that many views share; elements that a page does without are left out.</summary>
public static class ZKRUIUtils
{
    /// <summary>Turns a colour of the game's data, with parts up to 255, into one to draw with.</summary>
    public static Colour ConvertFromAPIColorToEngineColor(Color colour) => colour.ToColour();

    /// <param name="text">The text, or null.</param>
    /// <param name="content">What it is to say.</param>
    /// <param name="isActive">Whether it is seen; null for as before.</param>
    /// <param name="colour">Its colour; null for as before.</param>
    public static void SetText(Text? text, string content, bool? isActive = null, Colour? colour = null)
    {
        if (text.OrNull() is { } shown)
        {
            (shown.Content, shown.Colour) = (content, colour ?? shown.Colour);
            shown.SceneObject.SetActive(isActive ?? shown.SceneObject.ActiveSelf);
        }
    }

    public static void SetText(Text? text, Strings content, bool? isActive = null, Colour? colour = null) =>
        SetText(text, StringTable.GetString(content), isActive, colour);

    public static void SetActive(SceneObject[]? objects, bool isActive) => Array.ForEach(objects ?? [], shown => shown.OrNull()?.SetActive(isActive));
}
