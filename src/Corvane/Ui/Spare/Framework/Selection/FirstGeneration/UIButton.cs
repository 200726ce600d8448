namespace Corvane.Ui.Framework;

/// <summary>A button that others in its scene can press, hold and let tell messages. Keys never lead to it while it is switched off.</summary>
public class UIButton : QXButton
{
    public sealed override bool InteractabilityBlocksSelection => true;

    /// <summary>Comes when the pointer slides off the button while it holds it.</summary>
    public EngineEvent OnButtonExit => GetEvent(UIEventType.OnButtonExit);

    public void Action_OnClick() => Press();

    /// <summary>Tells that the button is held, as a pointer on it would.</summary>
    public void Action_OnButtonDown() => Act(UIEventType.OnButtonDown, OnButtonDown);

    public void Action_OnButtonUp() => Act(UIEventType.OnButtonUp, OnButtonUp);

    public void Action_OnButtonExit() => Act(UIEventType.OnButtonExit);

    public void PublishUIMessageOnClick(UIEvent name) => new UIMessage(UIEventType.OnClick).Publish(name);

    public void PublishUIMessageOnDisabledClick(UIEvent name) => new UIMessage(UIEventType.OnDisabledClick).Publish(name);

    public void PublishUIMessageOnOfflineClick(UIEvent name) => new UIMessage(UIEventType.OnOfflineClick).Publish(name);

    public void PublishUIMessageOnButtonDown(UIEvent name) => new UIMessage(UIEventType.OnButtonDown).Publish(name);

    public void PublishUIMessageOnButtonUp(UIEvent name) => new UIMessage(UIEventType.OnButtonUp).Publish(name);

    public void PublishUIMessageOnButtonExit(UIEvent name) => new UIMessage(UIEventType.OnButtonExit).Publish(name);

    private void Act(UIEventType moment, EngineEvent? own = null)
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            Tell(moment, own);
        }
    }
}
