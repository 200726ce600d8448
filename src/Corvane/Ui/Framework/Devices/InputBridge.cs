using Corvane.Input.Mapping;

namespace Corvane.Ui.Framework;

/// <summary>The one door between the controls of the interface and the player's devices.</summary>
public abstract class InputBridge : DataAsset
{
    /// <summary>Comes when the player takes to another kind of device.</summary>
    public static FastAction<InputType>? OnUpdateLastInputType { get; set; }

    /// <summary>Comes when no more input is read.</summary>
    public static FastAction? OnShutdown { get; set; }

    public abstract bool InputModuleExists { get; }

    public abstract InputType LastInputType { get; }

    /// <summary>Whether the mouse's pointer is seen.</summary>
    public abstract bool HardwareCursorVisibility { get; set; }

    public abstract void SetInputModule(BaseInputModule? inputModule);

    /// <summary>Whether something has to be selected for this kind of device.</summary>
    public abstract bool DoesInputTypeRequireSelection(InputType inputType);

    public abstract bool IsObjectSelected(SceneObject sceneObject);

    /// <summary>Selects an object, or nothing; keys go on from the last one all the same.</summary>
    public abstract void SetSelectedSceneObjectWithMemory(SceneObject? sceneObject, BaseEventData? eventData = null);

    public abstract void DeselectObjectIfCurrentlySelected(SceneObject sceneObject);

    /// <summary>Begins to tell of other devices; once is enough.</summary>
    public abstract void RegisterForInputUpdateEvents();

    public abstract void UnregisterForInputUpdateEvents();

    public abstract void RegisterInputListener(InputSupplier supplier, Action<Vector2> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void UnregisterInputListener(InputSupplier supplier, Action<Vector2> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void RegisterInputListener(InputSupplier supplier, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void UnregisterInputListener(InputSupplier supplier, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void RegisterInputListenerOnDown(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void RegisterInputListenerOnHeld(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick);

    public abstract void RegisterInputListenerOnUp(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick);

    /// <summary>Ends what was registered in any of the three ways.</summary>
    public abstract void UnregisterInputListener(InputSupplier supplier, Action<float> callback, int joystickIndex = ControlMapping.AnyJoystick);
}
