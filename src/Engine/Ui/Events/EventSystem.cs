namespace Engine;

/// <summary>Leads pointer, keys and gamepads to the interface, and knows which object is selected.</summary>
public sealed class EventSystem : Component
{
    private static EventSystem? s_current;

    private BaseInputModule? m_module;
    private bool m_isSelecting;

    public static EventSystem? Current => s_current.OrNull();

    public SceneObject? SelectedObject { get; private set; }

    /// <summary>What is selected when nothing else is.</summary>
    public SceneObject? FirstSelected { get; set; }

    /// <summary>Whether keys and gamepads move the selection.</summary>
    public bool SendNavigationEvents { get; set; } = true;

    /// <summary>Pixels after which a press is a drag.</summary>
    public float DragThreshold { get; set; } = 10;

    public BaseInputModule? CurrentModule => m_module.OrNull();

    /// <summary>Selects an object, or nothing. The old one hears of it first, both before this returns.</summary>
    public void SetSelected(SceneObject? selected, BaseEventData? data = null)
    {
        if (selected == SelectedObject || m_isSelecting)
        {
            return;
        }
        m_isSelecting = true;
        data ??= new BaseEventData(this);
        ExecuteEvents.Send(SelectedObject, data, ExecuteEvents.Deselect);
        SelectedObject = selected;
        ExecuteEvents.Send(selected, data, ExecuteEvents.Select);
        m_isSelecting = false;
    }

    /// <summary>The topmost object under a place in pixels, or null.</summary>
    public static SceneObject? Raycast(Vector2 point)
    {
        for (int i = Canvas.All.Count - 1; i >= 0; i--)
        {
            if (Canvas.All[i].Mode != CanvasMode.World && Raycast(Canvas.All[i].Root, Canvas.All[i].PointAt(point)) is { } hit)
            {
                return hit;
            }
        }
        return null;
    }

    internal static void Reset() => s_current = null;

    internal static void Run()
    {
        if (Current is { IsActiveAndEnabled: true } system)
        {
            system.ChooseModule();
            system.CurrentModule?.Process();
        }
    }

    protected internal override void OnEnable() => s_current = this;

    protected internal override void OnDisable()
    {
        if (ReferenceEquals(s_current, this))
        {
            s_current = null;
        }
    }

    private void ChooseModule()
    {
        if (SelectedObject is not null && !IsAlive(SelectedObject))
        {
            SelectedObject = null;
        }
        BaseInputModule? best = null;
        foreach (Component component in SceneObject.Components)
        {
            if (component is BaseInputModule { IsActiveAndEnabled: true } module && module.IsModuleSupported())
            {
                best = module;
                break;
            }
        }
        if (!ReferenceEquals(best, m_module))
        {
            CurrentModule?.DeactivateModule();
            m_module = best;
            best?.ActivateModule();
        }
    }

    /// <summary>Looks through a branch in the order opposite to that of drawing.</summary>
    private static SceneObject? Raycast(Transform element, Vector3 point)
    {
        SceneObject sceneObject = element.SceneObject;
        if (!sceneObject.ActiveSelf || sceneObject.GetComponent<CanvasGroup>() is { Enabled: true, BlocksRaycasts: false })
        {
            return null;
        }
        Vector3 local = element.InverseTransformPoint(point);
        bool isInside = element is RectTransform rectangle && rectangle.Rect.Contains(new Vector2(local.X, local.Y));
        if (!isInside && sceneObject.GetComponent<Mask>() is { Enabled: true })
        {
            return null;
        }
        for (int i = element.Children.Count - 1; i >= 0; i--)
        {
            if (Raycast(element.Children[i], point) is { } hit)
            {
                return hit;
            }
        }
        return isInside && sceneObject.GetComponent<Graphic>() is { Enabled: true, RaycastTarget: true } ? sceneObject : null;
    }
}
