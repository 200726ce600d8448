using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>Lists all live events as they are inside, for developers.</summary>
public sealed class DebugEventsDialog : GuiPageContent
{
    private readonly RectTransform m_scrollContentRoot = null!;
    private readonly string m_itemTemplate = "";

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PopulateItems();
        EventManager.OnGameEventsListUpdated += PopulateItems;
        AtHide(() => EventManager.OnGameEventsListUpdated -= PopulateItems);
    }

    private void PopulateItems()
    {
        foreach (Transform old in m_scrollContentRoot.Children.ToArray())
        {
            Destroy(old.SceneObject);
        }
        foreach (EventInstance one in EventManager.Instance!.GetEventInstances())
        {
            Instantiate(Engine.Resources.Load<SceneObject>(m_itemTemplate)!, m_scrollContentRoot).GetComponent<ViewDebugEvent>()!.Setup(new ViewDebugEventParameters(one));
        }
    }
}
