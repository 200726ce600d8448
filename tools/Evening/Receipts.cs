using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using StateServerApi;
using Tarvo.Enums;

/// <summary>Counts what the player opens and buys, by what the server says that it brought.</summary>
internal sealed class Receipts
{
    public Receipts()
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        FirstCoins = player.GetResourceAmount(Resources.SoftCurrencyA) - player.GetCounterState(Counters.TotalSoftCurrencyAEarned).Value;
        player.RegisterInterestUpdates(Enum.GetValues<UpdateTypes>(), Take);
    }

    /// <summary>Coins that the player had without earning them.</summary>
    public int FirstCoins { get; }

    /// <summary>Boxes of all kinds, also those that came with a level or a quest.</summary>
    public int Boxes { get; private set; }

    public int Purchases { get; private set; }

    private void Take(UpdateTypes type, PlayerStateUpdate update)
    {
        Purchases += type == UpdateTypes.BundlePurchase ? 1 : 0;
        Boxes += new ContentReceived(update).GatchaCardDeltas.Select(one => one.Source).Distinct().Count(source => Enum.IsDefined((ChestType)source));
    }
}
