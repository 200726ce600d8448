using System.Globalization;
using Corvane.Ui.Framework;
using Corvane.Ui.Lists;
using static Corvane.Ui.Lists.QXScrollRectContentFocus;

namespace Corvane.Ui.Testers;

/// <summary>Has numbered entries come to a list and leave it, by buttons or by the clock, to see that a <see cref="QXScrollRectContentFocus"/> keeps the reader's place.</summary>
public sealed class ScrollRectFocusTester : Component
{
    private const int Several = 5;

    private readonly ScrollRect m_scrollRect = null!;
    private readonly QXScrollRectContentFocus m_scrollRectFocus = null!;
    private readonly DynamicScrollTestContentItem m_smallItemTemplate = null!;
    private readonly DynamicScrollTestContentItem m_bigItemTemplate = null!;
    private readonly float m_numSecToSpawn = 1;
    private bool m_spawningItemsOnTimer;
    private Extent m_nextTimedEnd = Extent.Start;
    private float m_timer;
    private int m_spawned;

    /// <summary>What the last question about the window has brought.</summary>
    public Bindable<string> Answer { get; } = new("");

    public Bindable<float> NormalizedPositionX { get; } = new();

    public Bindable<float> NormalizedPositionY { get; } = new();

    public void TestFirstItemIsInViewport() => TellWhetherSeen(Extent.Start, "first");

    public void TestLastItemIsInViewport() => TellWhetherSeen(Extent.End, "last");

    /// <summary>Has small entries come by themselves, to each end in turn, or no longer.</summary>
    public void ToggleTimedItemSpawning() => m_spawningItemsOnTimer = !m_spawningItemsOnTimer;

    public void AddSmallItemToStart() => Add(m_smallItemTemplate, Extent.Start, 1);

    public void AddMultipleSmallItemToStart() => Add(m_smallItemTemplate, Extent.Start, Several);

    public void AddSmallItemToEnd() => Add(m_smallItemTemplate, Extent.End, 1);

    public void AddMultipleSmallItemToEnd() => Add(m_smallItemTemplate, Extent.End, Several);

    public void AddBigItemToStart() => Add(m_bigItemTemplate, Extent.Start, 1);

    public void AddMultipleBigItemToStart() => Add(m_bigItemTemplate, Extent.Start, Several);

    public void AddBigItemToEnd() => Add(m_bigItemTemplate, Extent.End, 1);

    public void AddMultipleBigItemToEnd() => Add(m_bigItemTemplate, Extent.End, Several);

    public void RemoveItemFromStart() => Drop(m_scrollRectFocus.RemoveContentChildFromStart());

    public void RemoveItemEnd() => Drop(m_scrollRectFocus.RemoveContentChildFromEnd());

    /// <summary>Takes an entry from among the others; in a list of three there is none such.</summary>
    public void RemoveThirdItem()
    {
        if (m_scrollRect.Content.Children is [_, _, RectTransform third, _, ..] && m_scrollRectFocus.RemoveContentChild(third))
        {
            Drop(third);
        }
    }

    public void SetHorizontalNormalisedScrollToLeft() => ScrollTo(x: 0);

    public void SetHorizontalNormalisedScrollToCenter() => ScrollTo(x: 0.5f);

    public void SetHorizontalNormalisedScrollToRight() => ScrollTo(x: 1);

    public void SetVerticalNormalisedScrollToEnd() => ScrollTo(y: 0);

    public void SetVerticalNormalisedScrollToCenter() => ScrollTo(y: 0.5f);

    public void SetVerticalNormalisedScrollToStart() => ScrollTo(y: 1);

    protected override void Awake() => m_scrollRectFocus.EnableFocus(true);

    protected override void Update()
    {
        (NormalizedPositionX.Value, NormalizedPositionY.Value) = (m_scrollRect.NormalizedPosition.X, m_scrollRect.NormalizedPosition.Y);
        if (m_spawningItemsOnTimer && (m_timer += Time.Delta) >= m_numSecToSpawn)
        {
            Add(m_smallItemTemplate, m_nextTimedEnd, 1);
            (m_timer, m_nextTimedEnd) = (0, m_nextTimedEnd == Extent.Start ? Extent.End : Extent.Start);
        }
    }

    private static void Drop(RectTransform? entry)
    {
        if (entry != null)
        {
            Destroy(entry.SceneObject);
        }
    }

    private void Add(DynamicScrollTestContentItem template, Extent end, int count)
    {
        for (int i = 0; i < count; i++)
        {
            DynamicScrollTestContentItem item = Instantiate(template, null);
            item.SceneObject.Name = m_spawned++.ToString(CultureInfo.InvariantCulture);
            item.SetUp(item.SceneObject.Name, Colour.White);
            var entry = (RectTransform)item.Transform;
            Drop(end == Extent.Start ? m_scrollRectFocus.AddContentChildToStart(entry) : m_scrollRectFocus.AddContentChildToEnd(entry));
        }
    }

    private void ScrollTo(float? x = null, float? y = null) => m_scrollRect.NormalizedPosition = new Vector2(x ?? m_scrollRect.NormalizedPosition.X, y ?? m_scrollRect.NormalizedPosition.Y);

    private void TellWhetherSeen(Extent end, string which)
    {
        Answer.Value = $"The {which} entry is {(m_scrollRectFocus.IsChildVisibleToViewport(end, 0) ? "seen" : "not seen")}";
        Log.Message(Answer.Value, this);
    }
}
