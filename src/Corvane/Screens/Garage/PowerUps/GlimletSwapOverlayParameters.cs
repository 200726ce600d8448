using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which power-up looks for a place, and among which.</summary>
/// <param name="glimletLoadoutStateViews">The places as the garage shows them; those that can be chosen can be pressed there.</param>
/// <param name="highlightedGlimlet">What is to take one of them.</param>
/// <param name="loadoutName">Whose set it is.</param>
/// <param name="loadoutIndex">Which of the sets that is, counted from 0.</param>
/// <param name="onChosen">Takes the number of the chosen place.</param>
/// <param name="onEndSwapping">Comes instead when everything stays in its place.</param>
public sealed class GlimletSwapOverlayParameters(
    IReadOnlyList<ViewGlimletState> glimletLoadoutStateViews, Glimlet highlightedGlimlet, string loadoutName, int loadoutIndex, Action<int> onChosen, Action onEndSwapping) : GuiPageParameters
{
    public IReadOnlyList<ViewGlimletState> GlimletLoadoutStateViews => glimletLoadoutStateViews;

    public Glimlet HighlightedGlimlet => highlightedGlimlet;

    public string LoadoutName => loadoutName;

    public int LoadoutIndex => loadoutIndex;

    public Action<int> OnChosen => onChosen;

    public Action OnEndSwapping => onEndSwapping;
}
