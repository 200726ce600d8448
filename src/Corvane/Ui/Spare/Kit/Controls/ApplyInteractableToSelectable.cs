using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets controls look switched off while their group is. Without it they keep their look, as on a page that fades.</summary>
public sealed class ApplyInteractableToSelectable : Component
{
    private readonly List<QXSelectable> m_selectables = [];
    private readonly CanvasGroup? m_canvasGroup;
    private bool? m_shown;

    protected override void Awake()
    {
        if (m_selectables.Count == 0)
        {
            GetComponentsInChildren(includeInactive: true, m_selectables);
        }
    }

    protected override void LateUpdate()
    {
        if ((m_canvasGroup.OrNull() ?? GetComponent<CanvasGroup>()) is { } group && group.Interactable != m_shown)
        {
            m_shown = group.Interactable;
            m_selectables.ForEach(selectable => selectable.Interactable = group.Interactable);
        }
    }
}
