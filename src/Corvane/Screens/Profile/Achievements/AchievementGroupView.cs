using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>How much of a group is achieved, on the button that opens it.</summary>
public sealed class AchievementGroupView : Component
{
    private static readonly Colour s_onLight = Colour.Parse("#4C6B74"), s_onDark = Colour.Parse("#A9C8CF");

    public Bindable<string> Reached { get; } = new("");

    public Bindable<Colour> ReachedColour { get; } = new(s_onDark);

    /// <summary>The group that is shown cannot be pressed.</summary>
    public void Show(IEnumerable<Deed> deeds, bool isChosen)
    {
        Deed[] all = [.. deeds];
        Reached.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, all.Sum(deed => deed.Reached), all.Sum(deed => deed.Steps.Count));
        ReachedColour.Value = isChosen ? s_onLight : s_onDark;
        GetComponent<QXButton>()!.Interactable = !isChosen;
    }
}
