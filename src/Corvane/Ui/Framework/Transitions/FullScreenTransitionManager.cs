using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Plays the covers of the whole picture that lie below it, by their kind and their look.</summary>
public sealed class FullScreenTransitionManager : ComponentSingleton<FullScreenTransitionManager>
{
    private readonly List<FullScreenTransitionController> m_transitionControllers = [];
    private readonly Canvas m_transitionCanvas = null!;
    private readonly string m_defaultSortingLayer = "Overlay Foreground";
    private MenuPage? m_held;

    /// <summary>Whether nobody sees now what changes beneath.</summary>
    public bool IsCovered => PageRow.Instance is { IsCovering: true } || m_transitionControllers.Exists(static controller => controller.CurrentState == FullScreenTransitionController.State.HeldIn);

    /// <summary>Whether no cover comes, goes or lies over the picture.</summary>
    public bool IsFree => m_transitionControllers.TrueForAll(static controller => controller.CurrentState == FullScreenTransitionController.State.HeldOut);

    /// <summary>Does something while the picture is covered for a moment, or at once when no cover can be had.</summary>
    public static void ChangeBehind(TransitionVisualVariant cover, Action change)
    {
        if (Instance.OrNull()?.StartTransition(FullScreenTransitionType.Continuous, midpointCallback: change, visualVariant: cover) != true)
        {
            change();
        }
    }

    /// <summary>Covers the picture, so that the menus cannot be used until it is covered; false when there is no such cover, or it is under way already. Whoever covers something calls its actions then itself.</summary>
    public bool StartTransition(
        FullScreenTransitionType type,
        string? sortingLayerOverride = null,
        int sortingOrder = 0,
        float overrideDuration = 0,
        Action? midpointCallback = null,
        Action? completionCallback = null,
        TransitionVisualVariant visualVariant = TransitionVisualVariant.Default)
    {
        SetSortingLayerAndOrder(sortingLayerOverride, sortingOrder);
        if (Find(type, visualVariant).OrNull()?.StartTransition(overrideDuration, OnCovered, completionCallback) != true)
        {
            return false;
        }
        Hold(MenuSystem.Instance.CurrentPage);
        return true;

        void OnCovered()
        {
            Hold(null);
            midpointCallback?.Invoke();
        }
    }

    /// <summary>Opens a cover that is held.</summary>
    public bool ContinueTransition(
        FullScreenTransitionType type, float overrideDuration = 0, Action? completionCallback = null, TransitionVisualVariant visualVariant = TransitionVisualVariant.Default) =>
        Find(type, visualVariant).OrNull()?.ContinueTransition(overrideDuration, completionCallback) == true;

    public bool IsTransitionActive(FullScreenTransitionType type) =>
        m_transitionControllers.Exists(controller => controller.Type == type && controller.CurrentState != FullScreenTransitionController.State.HeldOut);

    /// <summary>Takes all covers away at once.</summary>
    public void ResetTransitions()
    {
        m_transitionControllers.ForEach(static controller => controller.ResetTransition());
        Hold(null);
    }

    /// <summary>Lays the covers into another sorting layer; order 0 keeps the order.</summary>
    public void SetSortingLayerAndOrder(string? sortingLayerOverride, int sortingOrder)
    {
        m_transitionCanvas.SortingLayer = SortingLayer.Parse(string.IsNullOrWhiteSpace(sortingLayerOverride) ? m_defaultSortingLayer : sortingLayerOverride);
        m_transitionCanvas.Order = sortingOrder == 0 ? m_transitionCanvas.Order : sortingOrder;
    }

    protected override void Awake()
    {
        base.Awake();
        SceneObject.GetComponentsInChildren(includeInactive: true, m_transitionControllers);
    }

    /// <summary>Keeps the player from a page that is about to go, and gives back the one before.</summary>
    private void Hold(MenuPage? page)
    {
        m_held.OrNull()?.SetCovered(false);
        m_held = page;
        page.OrNull()?.SetCovered(true);
    }

    private FullScreenTransitionController? Find(FullScreenTransitionType type, TransitionVisualVariant variant) =>
        m_transitionControllers.Find(controller => controller.Type == type && controller.VisualVariant == variant);
}
