using Corvane.Input.Processors;
using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>Knows which game inputs are switched off at the moment, and which kinds of device a platform refuses.</summary>
public abstract class ControlMap : SingleDataAsset
{
    private readonly Dictionary<GameInput, Action<GameInput, bool>> m_gameInputsDisabledCallbacks = [];
    private PlatformsWithBlockedInputTypes[] m_blockedInputTypes = [];
    private StackableData? m_gameInputsDisabled;

    public abstract void Initialise(IInputButton button);

    public abstract void Initialise(IInputAxis axis);

    public abstract void Initialise(InputVectorised vectorised);

    public abstract void Initialise(InputSwipe swipe, InputTouch touch, InputPointer pointer);

    public abstract void Shutdown(IInputButton button);

    public abstract void Shutdown(IInputAxis axis);

    public abstract void Shutdown(InputVectorised vectorised);

    public abstract void Shutdown(InputSwipe swipe, InputTouch touch, InputPointer pointer);

    /// <summary>Begins a new frame: each game input may be heard once more.</summary>
    public abstract void ClearFrameInputs();

    public void InitialiseStackableData()
    {
        if (m_gameInputsDisabled is not null)
        {
            return;
        }
        m_gameInputsDisabled = new StackableData();
        foreach (GameInput gameInput in EnumExtensions.Values<GameInput>())
        {
            m_gameInputsDisabled.SetBaseValue((int)gameInput, false, RetrievalOperation.LogicalOr);
        }
        m_gameInputsDisabled.OnDataUpdated += OnDisabledDataUpdated;
        m_gameInputsDisabledCallbacks.Clear();
    }

    public void ShutdownStackableData()
    {
        if (m_gameInputsDisabled is null)
        {
            return;
        }
        m_gameInputsDisabled.OnDataUpdated -= OnDisabledDataUpdated;
        foreach (GameInput gameInput in m_gameInputsDisabledCallbacks.Keys.ToArray())
        {
            NotifyInputDisabledUpdated(gameInput, false);
        }
        m_gameInputsDisabledCallbacks.Clear();
        m_gameInputsDisabled = null;
    }

    public bool IsGameInputDisabled(GameInput gameInput) => m_gameInputsDisabled?.Get<bool>((int)gameInput) ?? false;

    /// <summary>Switches a game input off until the returned handle is given back.</summary>
    public StackableDataHandle? AddGameInputDisabled(GameInput gameInput) => m_gameInputsDisabled?.AddOverride((int)gameInput, true);

    public void RemoveGameInputDisabled(StackableDataHandle? handle)
    {
        if (handle is not null)
        {
            m_gameInputsDisabled?.RemoveOverrides(handle);
        }
    }

    public void SubscribeInputDisabled(GameInput gameInput, Action<GameInput, bool> callback, bool callImmediately)
    {
        m_gameInputsDisabledCallbacks[gameInput] = m_gameInputsDisabledCallbacks.GetValueOrDefault(gameInput) + callback;
        if (callImmediately)
        {
            callback(gameInput, IsGameInputDisabled(gameInput));
        }
    }

    public void UnsubscribeInputDisabled(GameInput gameInput, Action<GameInput, bool> callback)
    {
        if (m_gameInputsDisabledCallbacks.GetValueOrDefault(gameInput) - callback is { } left)
        {
            m_gameInputsDisabledCallbacks[gameInput] = left;
        }
        else
        {
            m_gameInputsDisabledCallbacks.Remove(gameInput);
        }
    }

    public bool IsInputTypeBlocked(InputType inputType) =>
        m_blockedInputTypes.Find(inputType, static (blocked, type) => blocked.Platform == InputMonitor.RunningPlatform && blocked.InputTypes.Contains(type)) is not null;

    protected virtual void NotifyInputDisabledUpdated(GameInput gameInput, bool disabled) =>
        m_gameInputsDisabledCallbacks.GetValueOrDefault(gameInput)?.Invoke(gameInput, disabled);

    private void OnDisabledDataUpdated(int id) => NotifyInputDisabledUpdated((GameInput)id, IsGameInputDisabled((GameInput)id));

    /// <summary>Kinds of device whose input a platform refuses.</summary>
    public sealed class PlatformsWithBlockedInputTypes
    {
        public int Platform { get; set; }

        public List<InputType> InputTypes { get; set; } = [];
    }
}
