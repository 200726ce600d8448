/*
 * Hears of a submit event, which Toggle treats just like a click.
 */
namespace Engine;

public interface ISubmitHandler { void OnSubmit(BaseEventData eventData); }
