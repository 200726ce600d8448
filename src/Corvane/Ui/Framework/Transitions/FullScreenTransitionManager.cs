using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Plays the covers of the whole picture, by their kind and their look.</summary>
public sealed class FullScreenTransitionManager : ComponentSingleton<FullScreenTransitionManager>
{
    private readonly FullScreenTransitionController[] m_transitionControllers = [];
    private readonly Canvas m_transitionCanvas = null!;
    private readonly string m_defaultSortingLayer = "Overlay Foreground";

    /// <summary>Covers the picture; false when there is no such cover, or it is under way already. Whoever covers something calls its actions then itself.</summary>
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
        return Find(type, visualVariant).OrNull()?.StartTransition(overrideDuration, midpointCallback, completionCallback) == true;
    }

    /// <summary>Opens a cover that is held.</summary>
    public bool ContinueTransition(
        FullScreenTransitionType type, float overrideDuration = 0, Action? completionCallback = null, TransitionVisualVariant visualVariant = TransitionVisualVariant.Default) =>
        Find(type, visualVariant).OrNull()?.ContinueTransition(overrideDuration, completionCallback) == true;

    public bool IsTransitionActive(FullScreenTransitionType type) =>
        m_transitionControllers.Any(controller => controller.Type == type && controller.CurrentState != FullScreenTransitionController.State.HeldOut);

    /// <summary>Takes all covers away at once.</summary>
    public void ResetTransitions() => Array.ForEach(m_transitionControllers, controller => controller.ResetTransition());

    /// <summary>Lays the covers into another sorting layer; order 0 keeps the order.</summary>
    public void SetSortingLayerAndOrder(string? sortingLayerOverride, int sortingOrder)
    {
        m_transitionCanvas.SortingLayer = SortingLayer.Parse(string.IsNullOrWhiteSpace(sortingLayerOverride) ? m_defaultSortingLayer : sortingLayerOverride);
        m_transitionCanvas.Order = sortingOrder == 0 ? m_transitionCanvas.Order : sortingOrder;
    }

    private FullScreenTransitionController? Find(FullScreenTransitionType type, TransitionVisualVariant variant) =>
        Array.Find(m_transitionControllers, controller => controller.Type == type && controller.VisualVariant == variant);
}
