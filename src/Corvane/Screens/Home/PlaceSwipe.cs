using Corvane.Ui.Framework;

namespace Corvane.Screens.Home;

/// <summary>Leads from home to the page beside it when the player swipes where nothing else can be pulled.</summary>
public sealed class PlaceSwipe : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>Whoever pulls for longer has thought better of it.</summary>
    private const double LongestSeconds = 0.5;

    /// <summary>The shortest way, as a share of the screen's width.</summary>
    private const float ShortestWay = 0.08f;

    private readonly PlaceBar m_places = null!;
    private double m_dragBegan;

    public void OnBeginDrag(PointerEventData eventData) => m_dragBegan = Time.UnscaledNow;

    /// <summary>Only what takes drags hears where they begin and end.</summary>
    public void OnDrag(PointerEventData eventData) { }

    /// <summary>The page on the right comes when it is pulled to the left.</summary>
    public void OnEndDrag(PointerEventData eventData)
    {
        float way = (eventData.Position - eventData.PressPosition).X / Screen.Width;
        if (Time.UnscaledNow - m_dragBegan <= LongestSeconds && Math.Abs(way) >= ShortestWay)
        {
            m_places.Turn(way < 0 != ((RectTransform)Transform).IsMirrored ? 1 : -1);
        }
    }
}
