using Tarvo.Enums;

namespace Corvane.Meta.Adverts;

/// <summary>The adverts that the platform has.</summary>
public interface IAdvertising
{
    /// <summary>Whether one could be shown right now.</summary>
    bool IsAvailable(AdvertCategoryTypes category);

    /// <summary>Shows one. The callback comes once, and tells whether one was played at all, and whether it was seen to its end.</summary>
    void Show(AdvertCategoryTypes category, Action<bool, bool> callback);
}
