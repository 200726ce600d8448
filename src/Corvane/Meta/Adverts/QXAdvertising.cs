using Tarvo.Enums;

namespace Corvane.Meta.Adverts;

/// <summary>A desktop has no adverts.</summary>
public sealed class QXAdvertising : IAdvertising
{
    public bool IsAvailable(AdvertCategoryTypes category) => false;

    public void Show(AdvertCategoryTypes category, Action<bool, bool> callback) => callback(false, false);
}
