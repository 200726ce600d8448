using Corvane.Ui.Framework;
using Engine;

namespace Pictures;

/// <summary>Goes from the selection in all ways that keys lead, and tells what they never reach.</summary>
internal static class KeyWalk
{
    private static readonly KeyCode[] s_keys = [KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.UpArrow, KeyCode.DownArrow];

    public static IEnumerable<string> FindUnreached(Action step)
    {
        Press(KeyCode.DownArrow, step);
        Selectable[] usable = [.. Selectable.All.Where(QXSelectableController.IsValidSelectableForNavigation)];
        HashSet<Selectable> reached = [];
        var open = new Queue<Selectable>();
        Note();
        while (open.TryDequeue(out Selectable? from))
        {
            foreach (KeyCode key in s_keys)
            {
                QXSelectableController.Instance!.SelectThis(from);
                Press(key, step);
                Note();
            }
        }
        yield return $"{reached.Count} controls are reached";
        foreach (Selectable control in usable.Where(control => !reached.Contains(control) && QXSelectableController.IsValidSelectableForNavigation(control)))
        {
            yield return "  not " + PathOf(control.Transform);
        }

        void Note()
        {
            if (QXSelectableController.Instance!.CurrentlySelected is { } selected && reached.Add(selected))
            {
                open.Enqueue(selected);
            }
        }
    }

    private static void Press(KeyCode key, Action step)
    {
        DeviceInput.Key(key, true);
        step();
        DeviceInput.Key(key, false);
        step();
    }

    private static string PathOf(Transform place)
    {
        string label = place.SceneObject.GetComponentInChildren<Text>(includeInactive: true)?.Content ?? "";
        string path = place.SceneObject.Name;
        for (Transform? at = place.Parent; at != null; at = at.Parent)
        {
            path = $"{at.SceneObject.Name}/{path}";
        }
        return $"{path} '{label}'";
    }
}
