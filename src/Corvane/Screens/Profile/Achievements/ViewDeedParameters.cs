using Corvane.Meta.Achievements;

namespace Corvane.Screens.Profile;

/// <param name="deed">What can be done.</param>
public sealed class ViewDeedParameters(Deed deed) : ViewParameters
{
    public Deed Deed => deed;
}
