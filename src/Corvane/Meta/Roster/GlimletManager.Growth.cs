using Corvane.Backend.Player;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>Better power-ups.</summary>
public sealed partial class GlimletManager
{
    /// <summary>The player has improved a power-up.</summary>
    public static FastAction? OnGlimletUpgradeComplete { get; set; }

    /// <summary>The server has not answered yet.</summary>
    public bool GlimletUpgradeInProgress { get; private set; }

    /// <summary>Brings a power-up to its next level. The callback tells whether that worked.</summary>
    public void UpgradeGlimlet(Glimlet glimlet, ResourceAmount cost, Action<bool>? callback = null)
    {
        GlimletUpgradeInProgress = true;
        PlayerRequest.Post(Endpoints.CardsUpgradeCard, new UpgradeCardRequest { Target = (int)glimlet, GachaCardType = GachaCardType.Glimlet }, UpdateTypes.UpgradeCard, update =>
        {
            GlimletUpgradeInProgress = false;
            callback?.Invoke(update is not null);
            if (update is not null)
            {
                OnGlimletUpgradeComplete.Invoke();
            }
            QXEventDispatch.GenerateEvent(EventNames.OnGlimletUpgraded, update is not null);
        }, new ResourceCost(cost));
    }

    /// <summary>What the next level of a power-up costs; null at the highest one.</summary>
    public static ResourceAmount? GetUpgradeCost(Glimlet glimlet) =>
        GetGlimletState(glimlet).GetRarityCardLevelDefinition(GachaCardType.Glimlet) is { } step && StoreBundleDefinition.Get(step.UpgradeStoreBundleId) is { } bundle
            ? StoreManager.GetResourceAmountCost(bundle) : null;

    /// <summary>The cards for the next level of a power-up are there, and it costs nothing: it is reached at once. Others wait in the garage.</summary>
    public static bool CanRiseAtOnce(Glimlet glimlet) => GetGlimletState(glimlet).IsUpgradable && GetUpgradeCost(glimlet) is { Amount: 0 };

    /// <summary>The power-ups for whose next level the player holds the cards.</summary>
    public static int CountUpgradeableGlimlets() => GlimletIDs.Select(GetGlimletState).Count(state => state.IsUpgradable);

    /// <summary>The first of them, if need be one whose price the player can pay; null when there is none.</summary>
    public static GlimletState? FindUpgradableGlimlet(bool ensurePlayerCanAfford) =>
        GlimletIDs.Select(GetGlimletState).FirstOrDefault(state => state.IsUpgradable && (!ensurePlayerCanAfford || ResourceManager.CanAfford(GetUpgradeCost(state.Type))));
}
