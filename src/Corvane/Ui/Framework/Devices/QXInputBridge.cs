using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Leads to the game's own input module, and to its hub of inputs.</summary>
public sealed class QXInputBridge : InputBridge
{
    private QXInputModule? m_inputModule;
    private bool m_listenersRegistered;

    public override bool InputModuleExists => m_inputModule != null;

    public override InputType LastInputType => ControlMapping.LastInputType;

    public override bool HardwareCursorVisibility
    {
        get => m_inputModule.OrNull()?.HardwareCursorVisibility ?? true;
        set => m_inputModule.OrNull()?.HardwareCursorVisibility = value;
    }

    public override void SetInputModule(BaseInputModule? inputModule) => m_inputModule = inputModule as QXInputModule;

    public override bool DoesInputTypeRequireSelection(InputType inputType) => m_inputModule.OrNull()?.DoesInputTypeRequireSelection(inputType) == true;

    public override bool IsObjectSelected(SceneObject sceneObject) => m_inputModule.OrNull()?.IsObjectSelected(sceneObject) == true;

    public override void SetSelectedSceneObjectWithMemory(SceneObject? sceneObject, BaseEventData? eventData = null) =>
        m_inputModule.OrNull()?.SetSelectedSceneObjectWithMemory(sceneObject, eventData);

    public override void DeselectObjectIfCurrentlySelected(SceneObject sceneObject) => m_inputModule.OrNull()?.DeselectObjectIfCurrentlySelected(sceneObject);

    public override void RegisterForInputUpdateEvents()
    {
        if (!m_listenersRegistered)
        {
            m_listenersRegistered = true;
            ControlMapping.OnUpdateLastInputType += OnUpdateLastInputTypeBridge;
            QXInputModule.OnShutdown = FastAction.AddUnique(QXInputModule.OnShutdown, InternalOnShutdown);
        }
    }

    public override void UnregisterForInputUpdateEvents()
    {
        if (m_listenersRegistered)
        {
            m_listenersRegistered = false;
            ControlMapping.OnUpdateLastInputType -= OnUpdateLastInputTypeBridge;
        }
    }

    public override void RegisterInputListener(InputSupplier supplier, Action<Vector2> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Subscribe(InputOf(supplier), callback, joystickIndex);

    public override void UnregisterInputListener(InputSupplier supplier, Action<Vector2> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Unsubscribe(InputOf(supplier), callback, joystickIndex);

    public override void RegisterInputListener(InputSupplier supplier, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Subscribe(InputOf(supplier), callback, joystickIndex);

    public override void UnregisterInputListener(InputSupplier supplier, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Unsubscribe(InputOf(supplier), callback, joystickIndex);

    public override void RegisterInputListenerOnDown(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Subscribe(InputOf(supplier), callback, InputTrigger.Down, joystickIndex);

    public override void RegisterInputListenerOnHeld(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Subscribe(InputOf(supplier), callback, InputTrigger.Held, joystickIndex);

    public override void RegisterInputListenerOnUp(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Subscribe(InputOf(supplier), callback, InputTrigger.Up, joystickIndex);

    public override void UnregisterInputListener(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick) =>
        ControlMapping.Unsubscribe(InputOf(supplier), callback, joystickIndex);

    private static GameInput InputOf(InputSupplier supplier) => ((QXInputSupplier)supplier).Input;

    private static void OnUpdateLastInputTypeBridge(InputType inputType) => OnUpdateLastInputType.Invoke(inputType);

    private static void InternalOnShutdown()
    {
        QXInputModule.OnShutdown -= InternalOnShutdown;
        OnShutdown.Invoke();
    }
}
