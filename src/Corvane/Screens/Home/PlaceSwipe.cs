using Corvane.Ui.Framework;

namespace Corvane.Screens.Home;

/// <summary>Lets the player pull the page beside home into the picture where nothing else can be pulled.</summary>
public sealed class PlaceSwipe : Component, IBeginDragHandler, IDragHandler
{
    private readonly PlaceBar m_places = null!;

    /// <summary>The page on the right comes when it is pulled to the left.</summary>
    public void OnBeginDrag(PointerEventData eventData)
    {
        int side = PageSwipe.SideOf(eventData, Transform);
        if (side != 0)
        {
            m_places.Turn(side);
            PageRow.Instance?.Follow(eventData);
        }
    }

    /// <summary>Only what takes drags hears where they begin.</summary>
    public void OnDrag(PointerEventData eventData) { }
}
