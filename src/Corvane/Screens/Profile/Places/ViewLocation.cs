using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>A place that can be chosen.</summary>
public sealed class ViewLocation : ViewBase<ViewLocationParameters>
{
    private ViewLocationParameters? m_shown;

    public Bindable<string> LocationName { get; } = new("");

    public void Action_OnSelect() => m_shown?.ButtonPressCallback(m_shown.Place.Location);

    protected override void OnSetup(ViewLocationParameters parameters)
    {
        m_shown = parameters;
        LocationName.Value = parameters.Place.Name;
    }
}
