using Corvane.Ui.Framework;
using Engine;

namespace Pictures;

/// <summary>Goes from the selection in all ways that keys lead, and tells what they never reach.</summary>
internal static class KeyWalk
{
    private static readonly KeyCode[] s_keys = [KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.UpArrow, KeyCode.DownArrow];

    public static IEnumerable<string> FindUnreached(Action step)
    {
        HashSet<Selectable> reached = Follow(key => Press(key, step));
        yield return $"{reached.Count} controls are reached";
        foreach (Selectable control in Selectable.All.ToArray().Where(control => !reached.Contains(control) && QXSelectableController.IsValidSelectableForNavigation(control) && IsOnPage(control)))
        {
            yield return "  not " + PathOf(control);
        }
    }

    /// <summary>The controls to which arrow keys lead.</summary>
    /// <param name="press">Presses a key, or what stands for it on another device.</param>
    public static HashSet<Selectable> Follow(Action<KeyCode> press)
    {
        press(KeyCode.DownArrow);
        HashSet<Selectable> reached = [];
        var open = new Queue<Selectable>();
        Note();
        while (open.TryDequeue(out Selectable? from))
        {
            foreach (KeyCode key in s_keys)
            {
                QXSelectableController.Instance!.SelectThis(from);
                press(key);
                Note();
            }
        }
        return reached;

        void Note()
        {
            if (QXSelectableController.Instance!.CurrentlySelected is { IsActiveAndEnabled: true } selected && reached.Add(selected))
            {
                open.Enqueue(selected);
            }
        }
    }

    /// <summary>Where a control stands, and what it says.</summary>
    public static string PathOf(Selectable control)
    {
        string path = control.SceneObject.Name;
        for (Transform? at = control.Transform.Parent; at != null; at = at.Parent)
        {
            path = $"{at.SceneObject.Name}/{path}";
        }
        return $"{path} '{control.GetComponentInChildren<Text>(includeInactive: true)?.Content}'";
    }

    /// <summary>Bars wait beside the screen; lists scroll.</summary>
    private static bool IsOnPage(Selectable control) =>
        control.GetComponentInParent<ScrollRect>() != null || ((RectTransform)control.Transform).ScreenRect.Overlaps(new Rect(0, 0, Screen.Width, Screen.Height));

    private static void Press(KeyCode key, Action step)
    {
        DeviceInput.Key(key, true);
        step();
        DeviceInput.Key(key, false);
        step();
    }
}
