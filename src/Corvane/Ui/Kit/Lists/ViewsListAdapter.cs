using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A recycling list of views, each set up from the parameters of the entry that it shows.</summary>
public class ViewsListAdapter : RecyclingList<ViewParameters, ViewBaseViewsHolder>
{
    public const float DefaultScrollViewportPosition = 0.5f;
    public const float DefaultScrollPivot = 0.5f;
    public const float DefaultSmoothScrollDurationSeconds = 0.1f;

    private readonly float m_smoothScrollDurationSeconds = DefaultSmoothScrollDurationSeconds;
    private ViewBase? m_entryTemplate;

    public float SmoothScrollDurationSeconds => m_smoothScrollDurationSeconds;

    public bool IsSetUp { get; private set; }

    /// <summary>Fills the list. Views are kept as long as they come from the same template.</summary>
    public virtual void SetUp(ViewBase entryTemplate, IReadOnlyList<ViewParameters> parameters)
    {
        if (entryTemplate != m_entryTemplate)
        {
            ClearItems();
            m_entryTemplate = entryTemplate;
        }
        Reset(parameters);
        IsSetUp = true;
    }

    /// <summary>The place of an entry, or -1.</summary>
    public int GetItemIndex(ViewParameters parameters)
    {
        int wanted = parameters.GetHashCode();
        for (int i = 0; i < Items.Count; i++)
        {
            if (Items[i].GetHashCode() == wanted)
            {
                return i;
            }
        }
        return -1;
    }

    public void ScrollToCentre(int itemIndex) => ScrollTo(itemIndex, DefaultScrollViewportPosition, DefaultScrollPivot);

    public void SmoothScrollToCentre(int itemIndex, Action<float>? onProgress = null, Action? onDone = null, bool overrideCurrentScrollingAnimation = true) =>
        SmoothScrollTo(itemIndex, m_smoothScrollDurationSeconds, DefaultScrollViewportPosition, DefaultScrollPivot, onProgress, onDone, overrideCurrentScrollingAnimation);

    protected override ViewBaseViewsHolder CreateHolder(int itemIndex)
    {
        ViewBase view = Instantiate(m_entryTemplate!, Content);
        return new ViewBaseViewsHolder { View = view, Root = view.RectTransform };
    }

    protected override void UpdateHolder(ViewBaseViewsHolder holder) => holder.UpdateViews(Items[holder.ItemIndex]);

    protected override void BeforeDestroyHolder(ViewBaseViewsHolder holder) => holder.Shutdown();
}
