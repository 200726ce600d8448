using Corvane.Meta.Economy;
using Corvane.Screens.Chests;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Takes a gift and opens the page on which it is unpacked.</summary>
internal static class GiftOpening
{
    /// <param name="type">Whose turn it is.</param>
    /// <param name="answered">Hears whether the player has it now.</param>
    public static void Collect(FreeGiftType type, Action<bool> answered) => BundleOpeningPage.Show(callback => FreeGiftManager.CollectGift(type, content =>
    {
        answered(content is not null);
        callback(content);
    }));
}
