using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>A modifier that remembers something for each game input, and for callers that name none.</summary>
public abstract class ModifierGameInputState<T> : InputModifier where T : class, new()
{
    private readonly Dictionary<GameInput, T> m_gameInputStates = [];

    protected T State { get; } = new();

    protected T StateOf(GameInput gameInput)
    {
        if (!m_gameInputStates.TryGetValue(gameInput, out T? state))
        {
            m_gameInputStates[gameInput] = state = new T();
        }
        return state;
    }
}
