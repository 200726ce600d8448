namespace Engine;

/// <summary>Brings the layout of interface branches up to date before they are drawn, each branch once.</summary>
public static class LayoutPass
{
    private static readonly Action<Component> s_arrangeWidth = component => ((ILayoutController)component).Arrange(0);
    private static readonly Action<Component> s_arrangeHeight = component => ((ILayoutController)component).Arrange(1);

    private static readonly HashSet<RectTransform> s_roots = [];
    private static readonly List<RectTransform> s_due = [];
    private static bool s_isRunning;

    /// <summary>Lets the element and all that depends on it be laid out anew.</summary>
    public static void Mark(RectTransform element)
    {
        if (s_isRunning)
        {
            return;
        }
        RectTransform? root = HasController(element) ? element : null;
        for (var above = element.Parent as RectTransform; above is not null && HasController(above); above = above.Parent as RectTransform)
        {
            root = above;
        }
        if (root is not null)
        {
            s_roots.Add(root);
        }
    }

    /// <summary>Lays an element out at once, with all that it holds, for code that needs its size now.</summary>
    public static void RebuildNow(RectTransform element)
    {
        if (!s_isRunning)
        {
            s_isRunning = true;
            Arrange(element, 0);
            Arrange(element, 1);
            s_isRunning = false;
        }
    }

    /// <summary>The largest wish of an element's components, or the size that it has.</summary>
    public static float PreferredSize(RectTransform element, int axis)
    {
        float wish = -1;
        foreach (Component component in element.SceneObject.Components)
        {
            if (component is ILayoutElement asked && component.Enabled && asked.PreferredSize(axis) is >= 0 and float size)
            {
                if (component is LayoutElement)
                {
                    return size;
                }
                wish = Math.Max(wish, size);
            }
        }
        return wish >= 0 ? wish : element.Rect.Size[axis];
    }

    internal static void Reset() => s_roots.Clear();

    internal static void Run()
    {
        if (s_roots.Count == 0)
        {
            return;
        }
        s_due.AddRange(s_roots);
        s_roots.Clear();
        s_isRunning = true;
        foreach (RectTransform root in s_due)
        {
            if (EngineObject.IsAlive(root))
            {
                Arrange(root, 0);
                Arrange(root, 1);
            }
        }
        s_isRunning = false;
        s_due.Clear();
    }

    private static void Arrange(Transform element, int axis)
    {
        if (!element.SceneObject.ActiveSelf)
        {
            return;
        }
        Arrange(element.SceneObject, axis, groups: false);                  // its own size first, then what it holds
        Arrange(element.SceneObject, axis, groups: true);
        foreach (Transform child in element.Children)
        {
            Arrange(child, axis);
        }
    }

    private static void Arrange(SceneObject sceneObject, int axis, bool groups)
    {
        foreach (Component component in sceneObject.Components)
        {
            if (component is ILayoutController && component.Enabled && component is LayoutGroup == groups)
            {
                World.Run(component, axis == 0 ? s_arrangeWidth : s_arrangeHeight, nameof(ILayoutController.Arrange));
            }
        }
    }

    private static bool HasController(RectTransform element)
    {
        foreach (Component component in element.SceneObject.Components)
        {
            if (component is ILayoutController)
            {
                return true;
            }
        }
        return false;
    }
}
