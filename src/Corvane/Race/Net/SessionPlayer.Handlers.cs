using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

public sealed partial class SessionPlayer
{
    private readonly Dictionary<Type, Delegate> m_eventHandlers = [];
    private readonly Dictionary<ActionType, ActionMessage> m_actionHandlers = [];

    /// <summary>Comes when the server sets right what the player holds: the power-up, its uses, and the power-up behind it.</summary>
    public event Action<Glimlet, int, Glimlet>? SyncPlayerState;

    /// <summary>Sets who hears of the player's race actions of one type.</summary>
    public void AddActionHandler(ActionType type, Action<ActionMessage> callback) => m_actionHandlers.GetValueOrDefault(type)?.SetDispatchHandler(callback);

    /// <summary>Hands a race action to whoever hears of its type, at once or at the end of the frame.</summary>
    public void DispatchActionHandler(PlayerAction action, bool immediate) => m_actionHandlers.GetValueOrDefault(action.ActionType)?.Dispatch(action, immediate);

    /// <summary>Turns a copy of a race action into what the server answers, in a race without one.</summary>
    public void AnswerLocally(PlayerAction action, ConnectionLocal server) => m_actionHandlers[action.ActionType].HandleLocalAction(action, server);

    /// <summary>The player's way to send and read one type of race action, or null when it is of another class.</summary>
    public M? GetActionMessage<M>(ActionType type) where M : ActionMessage => m_actionHandlers.GetValueOrDefault(type) as M;

    /// <summary>Adds a listener for messages of one class about the player.</summary>
    public void AddEventHandler<M>(Action<M> callback) =>
        m_eventHandlers[typeof(M)] = Delegate.Combine(m_eventHandlers.GetValueOrDefault(typeof(M)), (Action<object>)(message => callback((M)message)));

    /// <summary>Hands a message to those who listen for its class.</summary>
    public void DispatchEventHandlerImmediate(object message) => (m_eventHandlers.GetValueOrDefault(message.GetType()) as Action<object>)?.Invoke(message);

    /// <summary>The same at the end of the frame.</summary>
    public void DispatchEventHandler(object message) => Engine.Dispatcher.AddTask(() => DispatchEventHandlerImmediate(message));

    /// <summary>The server says what the player holds.</summary>
    public void SyncState(Glimlet powerup, int spawnNumber, Glimlet second) => SyncPlayerState?.Invoke(powerup, spawnNumber, second);

    private void RegisterActionHandlers(bool canSend)
    {
        foreach (ActionType type in Enum.GetValues<ActionType>())
        {
            if (ActionMessage.Create(type, Index, canSend) is { } handler)
            {
                m_actionHandlers.Add(type, handler);
            }
        }
    }
}
