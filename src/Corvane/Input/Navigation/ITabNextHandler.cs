namespace Corvane.Input;

public interface ITabNextHandler { void OnTabNext(BaseEventData eventData); }
