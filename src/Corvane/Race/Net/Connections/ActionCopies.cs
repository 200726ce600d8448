using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Copies of what racers do. Each serves again for the next action of its type.</summary>
internal sealed class ActionCopies
{
    private readonly Dictionary<ActionType, Stack<PlayerAction>> m_spare = [];

    public PlayerAction Take(PlayerAction action)
    {
        PlayerAction copy = m_spare.TryGetValue(action.ActionType, out Stack<PlayerAction>? spare) && spare.TryPop(out PlayerAction? free) ? free : new PlayerAction();
        (copy.Time, copy.PlayerIndex, copy.ActionType, copy.ActionTime) = (action.Time, action.PlayerIndex, action.ActionType, action.ActionTime);

        // a thief names as many racers as it has reached, and an emptied place would be one more: racer 0
        copy.IntParams = action.ActionType == ActionType.CharacterPowerupSteal ? (int[]?)action.IntParams?.Clone() : Copy(action.IntParams, copy.IntParams);
        copy.FloatParams = Copy(action.FloatParams, copy.FloatParams);
        copy.BoolParams = Copy(action.BoolParams, copy.BoolParams);
        return copy;
    }

    public void Return(PlayerAction copy)
    {
        if (!m_spare.TryGetValue(copy.ActionType, out Stack<PlayerAction>? spare))
        {
            m_spare[copy.ActionType] = spare = new Stack<PlayerAction>();
        }
        spare.Push(copy);
    }

    /// <summary>The answer to an action has more arguments than the action: what the array has beyond them is emptied.</summary>
    private static T[]? Copy<T>(T[]? from, T[]? into)
    {
        if (from is null || into is null || into.Length < from.Length)
        {
            return (T[]?)from?.Clone();
        }
        Array.Clear(into);
        from.CopyTo(into, 0);
        return into;
    }
}
