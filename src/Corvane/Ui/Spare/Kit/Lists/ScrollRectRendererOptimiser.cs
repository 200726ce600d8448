namespace Corvane.Ui.Kit;

/// <summary>The same for entries that have to stay awake: only their graphics are switched off.</summary>
public sealed class ScrollRectRendererOptimiser : ScrollRectOptimiser
{
    private readonly Dictionary<Transform, Graphic[]> m_graphics = [];

    protected override void Show(Transform entry, bool isVisible)
    {
        if (!m_graphics.TryGetValue(entry, out Graphic[]? graphics))
        {
            List<Graphic> found = [];
            entry.SceneObject.GetComponentsInChildren(includeInactive: true, found);
            m_graphics[entry] = graphics = [.. found];
        }
        foreach (Graphic graphic in graphics)
        {
            if (IsAlive(graphic) && graphic.Enabled != isVisible)
            {
                graphic.Enabled = isVisible;
            }
        }
    }
}
