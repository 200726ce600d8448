namespace Corvane.Ui.Framework;

/// <summary>Lets the player pull a page that has come from a side out of the picture again, where nothing else is pressed or pulled.</summary>
public sealed class PageSwipe : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler
{
    /// <summary>The side of a page from which a finger or the mouse pulls another one in: 1 where lines end, -1 where they begin, 0 when it goes up or down.</summary>
    public static int SideOf(PointerEventData pointer, Transform page)
    {
        Vector2 way = pointer.Position - pointer.PressPosition;
        return Math.Abs(way.X) <= Math.Abs(way.Y) ? 0 : way.X < 0 != ((RectTransform)page).IsMirrored ? 1 : -1;
    }

    /// <summary>Who presses a button and slips a little means the button.</summary>
    public void OnInitializePotentialDrag(PointerEventData eventData)
    {
        if (eventData.PointerDrag == SceneObject && eventData.PointerPress != null)
        {
            eventData.PointerDrag = null;
        }
    }

    public void OnBeginDrag(PointerEventData eventData)
    {
        int side = SideOf(eventData, Transform);
        if (side != 0 && side == MenuSystem.Instance.SideOfPageBefore)
        {
            GetComponentInParent<GuiPage>()!.GoBack();
            PageRow.Instance?.Follow(eventData);
        }
    }

    /// <summary>Only what takes drags hears where they begin.</summary>
    public void OnDrag(PointerEventData eventData) { }
}
