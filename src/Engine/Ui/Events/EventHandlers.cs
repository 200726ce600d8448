/*
 * Declares the interfaces by which components receive interface events. ExecuteEvents has a
 * matching delegate for each, looks for components by these types, and calls those that are active
 * and enabled. Pointer events bring a PointerEventData, moves an AxisEventData, and the rest the
 * base record.
 */
namespace Engine;

public interface IPointerEnterHandler { void OnPointerEnter(PointerEventData eventData); }

public interface IPointerExitHandler { void OnPointerExit(PointerEventData eventData); }

public interface IPointerDownHandler { void OnPointerDown(PointerEventData eventData); }

/// <summary>
/// ProcessDrag also sends this without a click, when a drag begins on another object than the
/// pressed one.
/// </summary>
public interface IPointerUpHandler { void OnPointerUp(PointerEventData eventData); }

public interface IPointerClickHandler { void OnPointerClick(PointerEventData eventData); }

/// <summary>Hears of a press that may become a drag.</summary>
public interface IInitializePotentialDragHandler { void OnInitializePotentialDrag(PointerEventData eventData); }

public interface IBeginDragHandler { void OnBeginDrag(PointerEventData eventData); }

public interface IDragHandler { void OnDrag(PointerEventData eventData); }

public interface IEndDragHandler { void OnEndDrag(PointerEventData eventData); }

/// <summary>Hears that a drag ended over it.</summary>
public interface IDropHandler { void OnDrop(PointerEventData eventData); }

public interface IScrollHandler { void OnScroll(PointerEventData eventData); }

public interface ISelectHandler { void OnSelect(BaseEventData eventData); }

/// <summary>
/// SetSelected sends this while SelectedObject is still the old object, before the new one hears
/// OnSelect.
/// </summary>
public interface IDeselectHandler { void OnDeselect(BaseEventData eventData); }

/// <summary>Hears each frame that it is selected.</summary>
public interface IUpdateSelectedHandler { void OnUpdateSelected(BaseEventData eventData); }

public interface IMoveHandler { void OnMove(AxisEventData eventData); }

public interface ISubmitHandler { void OnSubmit(BaseEventData eventData); }

public interface ICancelHandler { void OnCancel(BaseEventData eventData); }
