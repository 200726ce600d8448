namespace Corvane.Screens.Garage;

/// <summary>Clears away what stands around the kart while the page tells more about its parts.</summary>
public sealed class CarPartPreviewEnvironment : Component
{
    private readonly SceneObject[] m_detailedViewHiddenObjects = [];

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.CarPartDetailsToggled, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CarPartDetailsToggled(bool isToggled) => Array.ForEach(m_detailedViewHiddenObjects, thing => thing.SetActive(!isToggled));
}
