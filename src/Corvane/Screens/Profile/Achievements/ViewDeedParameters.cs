using Corvane.Meta.Achievements;

namespace Corvane.Screens.Profile;

/// <param name="deed">What can be done.</param>
/// <param name="isNew">The player has just come further.</param>
public sealed class ViewDeedParameters(Deed deed, bool isNew) : ViewParameters
{
    public Deed Deed => deed;

    public bool IsNew => isNew;
}
