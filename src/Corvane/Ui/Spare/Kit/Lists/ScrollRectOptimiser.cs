namespace Corvane.Ui.Kit;

/// <summary>Switches off what lies outside of the window of a long column. Each entry stays, and what is in it sleeps.</summary>
public class ScrollRectOptimiser : Component
{
    private int m_numChildren = -1;
    private bool m_dirty;

    /// <summary>Lets the entries be looked through once more, such as when they have other sizes.</summary>
    public void SetDirty() => m_dirty = true;

    protected override void OnEnable()
    {
        GetComponent<ScrollRect>()!.ValueChanged.AddListener(OnScrolled);
        SetDirty();
    }

    protected override void OnDisable() => GetComponent<ScrollRect>()!.ValueChanged.RemoveListener(OnScrolled);

    /// <summary>After everything has moved.</summary>
    protected override void LateUpdate()
    {
        ScrollRect list = GetComponent<ScrollRect>()!;
        if (m_dirty || list.Content.Children.Count != m_numChildren)
        {
            (m_dirty, m_numChildren) = (false, list.Content.Children.Count);
            Rect window = list.Viewport.ScreenRect;
            foreach (Transform entry in list.Content.Children)
            {
                Rect place = ((RectTransform)entry).ScreenRect;
                Show(entry, place.Max.Y >= window.Y && place.Y <= window.Max.Y);
            }
        }
    }

    protected virtual void Show(Transform entry, bool isVisible)
    {
        if (entry.Children.Count > 0)
        {
            entry.Children[0].SceneObject.SetActive(isVisible);
        }
    }

    private void OnScrolled(Vector2 position) => SetDirty();
}
