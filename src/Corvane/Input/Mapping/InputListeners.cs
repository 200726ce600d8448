using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>Who listens to one kind of event, by game input and gamepad.</summary>
internal sealed class InputListeners<T>
{
    private readonly Dictionary<GameInputKey, FastAction<T>?> m_lists = [];

    public void Add(GameInputKey key, Action<T> callback) => m_lists[key] = FastAction<T>.AddUnique(m_lists.GetValueOrDefault(key), callback);

    public void Remove(GameInputKey key, Action<T> callback)
    {
        if (m_lists.TryGetValue(key, out FastAction<T>? list))
        {
            m_lists[key] = list - callback;
        }
    }

    /// <summary>Tells the listeners of this gamepad, or those of any device when it has none of its own.</summary>
    public void Invoke(GameInput gameInput, int joystickIndex, T value)
    {
        if (joystickIndex == ControlMapping.AnyJoystick || !m_lists.TryGetValue(new GameInputKey(gameInput, joystickIndex), out FastAction<T>? list))
        {
            m_lists.TryGetValue(new GameInputKey(gameInput, ControlMapping.AnyJoystick), out list);
        }
        list.Invoke(value);
    }

    /// <summary>All listeners of a game input, whatever their gamepad.</summary>
    public IEnumerable<Action<T>> AllOf(GameInput gameInput) =>
        m_lists.Where(list => list.Key.GameInput == gameInput && list.Value is not null).SelectMany(list => list.Value!.GetInvocationList());

    public void Clear() => m_lists.Clear();
}
