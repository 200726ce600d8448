using System.Collections;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Store;
using StateServerApi;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Economy;

/// <summary>How much the player has of everything that can be counted, as the next purchase and the screen have to see it.</summary>
public static class ResourceManager
{
    /// <summary>How long an amount usually stands still, in seconds.</summary>
    public const float DefaultFreezeTimeSec = 10;

    private static readonly Dictionary<Resource, (int Amount, double ExpiryTime)> s_frozenResources = [];

    /// <summary>Comes when amounts are held back, or no longer.</summary>
    public static FastAction? OnVisibleChanged { get; set; }

    /// <summary>What the server said last, and what is bought already without its answer.</summary>
    public static int GetResource(Resource type) => GetServerResourceAmount(type) + GetPendingClientResourceChanges(type);

    public static int GetServerResourceAmount(Resource type) => PlayerStateManager.Instance.OrNull()?.LocalPlayerState.GetResourceAmount(type) ?? 0;

    /// <summary>How much more of something, or less, a change of the player's state has brought. Levels and experience do not come as differences.</summary>
    public static int GetChange(Resource type, PlayerStateUpdate update) => (update.Updates ?? [])
        .Where(one => one?.Operation == UpdateOperations.Inc).SelectMany(one => one!.Delta?.Resources ?? []).Where(one => one?.Type == type).Sum(one => one!.Amount);

    /// <summary>What the purchases that wait for the server will change.</summary>
    public static int GetPendingClientResourceChanges(Resource type) => RESTPrediction.GetAllPredictionObjectsByType<StoreBundlePurchase>()
        .Sum(purchase => purchase.Quantity * (StoreBundleDefinition.Get(purchase.StoreBundleID)?.ResourceChanges.Changes.GetValueOrDefault(type) ?? 0));

    /// <summary>Whether the player can pay; never what has no price.</summary>
    public static bool CanAfford(ResourceAmount? cost) => CanAfford(cost, out _);

    /// <summary>The same with what is missing.</summary>
    public static bool CanAfford(ResourceAmount? cost, out int shortfall)
    {
        shortfall = cost is null ? 0 : Math.Max(0, cost.Amount - GetResource(cost.Type));
        return cost is not null && shortfall == 0;
    }

    /// <summary>The amount to show: it stands still while it is frozen.</summary>
    public static int GetVisibleResource(Resource type) =>
        s_frozenResources.TryGetValue(type, out var frozen) && Time.UnscaledNow < frozen.ExpiryTime ? frozen.Amount : GetResource(type);

    /// <summary>Lets the shown amounts stand still for some seconds, so that a reward can be seen to arrive.</summary>
    public static void FreezeAllResources(float duration)
    {
        foreach (Resource type in Enum.GetValues<Resource>())
        {
            s_frozenResources[type] = (GetVisibleResource(type), Time.UnscaledNow + duration);
        }
        RoutineUtils.RunRoutine(Thaw(duration));
    }

    /// <summary>Shows an amount as it was before something came that is still to be seen.</summary>
    public static void HoldBack(Resource type, int coming, float duration)
    {
        s_frozenResources[type] = (GetResource(type) - coming, Time.UnscaledNow + duration);
        OnVisibleChanged.Invoke();
        RoutineUtils.RunRoutine(Thaw(duration));
    }

    public static void UnfreezeAllResources()
    {
        s_frozenResources.Clear();
        OnVisibleChanged.Invoke();
    }

    private static IEnumerator Thaw(float seconds)
    {
        yield return new WaitForRealSeconds(seconds);
        OnVisibleChanged.Invoke();
    }
}
