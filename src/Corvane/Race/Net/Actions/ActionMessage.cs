using Corvane.Meta.Roster;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>
/// One racer's way to send and to read one type of race action: what a racer does to the race that is not its movement.
/// An instance is used again for every action; what it read stays until the next one.
/// </summary>
public abstract class ActionMessage
{
    private const float MostOfAnything = 1e5f;
    private const int MostCharges = 9;

    private Action<ActionMessage>? m_dispatchHandler;
    private Engine.DispatcherTask? m_tellHandler;

    /// <param name="type">The type of action.</param>
    /// <param name="layoutName">What the names of its layouts end in; empty for an action without arguments.</param>
    /// <param name="playerIndex">The racer's session index.</param>
    /// <param name="canSend">Whether this device speaks for the racer.</param>
    protected ActionMessage(ActionType type, string layoutName, int playerIndex, bool canSend)
    {
        (Type, PlayerIndex, Layout) = (type, playerIndex, new ActionLayout(layoutName));
        if (canSend)
        {
            Outgoing = new PlayerAction
            {
                PlayerIndex = playerIndex,
                ActionType = type,
                IntParams = MakeArray<int>(Layout.SendInt.ArgumentCount),
                FloatParams = MakeArray<float>(Layout.SendFloat.ArgumentCount),
                BoolParams = MakeArray<bool>(Layout.SendBool.ArgumentCount),
            };
        }
    }

    public ActionType Type { get; }

    public int PlayerIndex { get; }

    /// <summary>The race clock when the last action was sent.</summary>
    public long MessageTime { get; private set; }

    /// <summary>The race clock at which the last action takes effect.</summary>
    public long ActionTime { get; private set; }

    protected ActionLayout Layout { get; }

    /// <summary>The record that is filled and sent; null when this device does not speak for the racer.</summary>
    protected PlayerAction? Outgoing { get; }

    protected static long Now => RaceScene.Session.FixedServerTimeMilliseconds;

    /// <summary>The handler of one type for one racer, or null for a type that none is needed for.</summary>
    public static ActionMessage? Create(ActionType type, int playerIndex, bool canSend) => type switch
    {
        ActionType.PowerupCollect => new PowerupCollectActionMessage(playerIndex, canSend),
        ActionType.PowerupProjectileFire => new ProjectileFireActionMessage(playerIndex, canSend),
        ActionType.PowerupProjectileSync => new ProjectileSyncActionMessage(playerIndex, canSend),
        ActionType.CharacterDamageExplosive => new CharacterDamageExplosiveActionMessage(playerIndex, canSend),
        ActionType.CharacterPowerupSteal => new CharacterPowerupStealActionMessage(playerIndex, canSend),
        ActionType.CharacterPowerupGift => new CharacterPowerupGiftActionMessage(playerIndex, canSend),
        ActionType.PlayerFinished => new PlayerFinishedActionMessage(playerIndex),
        ActionType.PowerupPatternSync => new PowerupPatternSyncActionMessage(playerIndex, canSend),
        ActionType.ObstacleCollision => new ObstacleCollisionActionMessage(playerIndex, canSend),
        _ => null,
    };

    public void SetDispatchHandler(Action<ActionMessage> handler) => m_dispatchHandler = handler;

    /// <summary>Reads an action that came from the server and tells whoever waits for it, at once or at the end of the frame.</summary>
    public void Dispatch(PlayerAction action, bool immediate)
    {
        CheckArguments(action);
        Read(action);
        (MessageTime, ActionTime) = (action.Time, action.ActionTime);
        if (immediate)
        {
            m_dispatchHandler?.Invoke(this);
        }
        else
        {
            Engine.Dispatcher.AddTask(m_tellHandler ??= () => m_dispatchHandler?.Invoke(this));
        }
    }

    /// <summary>Plays the race server's part: turns a copy of an action of the racer into what comes back, as long as the way back needs it.</summary>
    public virtual void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        action.IntParams = Lengthen(action.IntParams, Layout.ResultInt.ArgumentCount);
        action.FloatParams = Lengthen(action.FloatParams, Layout.ResultFloat.ArgumentCount);
        action.BoolParams = Lengthen(action.BoolParams, Layout.ResultBool.ArgumentCount);
    }

    /// <summary>Takes the arguments out of an action.</summary>
    protected virtual void Read(PlayerAction action)
    {
    }

    /// <summary>The power-up of a server's number; none for 0 and below, which stand for an empty slot.</summary>
    public static Glimlet PowerupOf(int number) => number <= 0 ? 0 : GlimletManager.MapTypeServerToPowerups((PowerupServerMapping)number);

    /// <summary>How often a power-up can be used, whatever the message says.</summary>
    public static int ChargesOf(int number) => Math.Clamp(number, 0, MostCharges);

    /// <summary>Sends the record; its arguments are in their places.</summary>
    protected void SendMessage(long actionTime)
    {
        Outgoing!.ActionTime = ActionTime = actionTime;
        Outgoing.Time = MessageTime = Now;
        RaceScene.Session.SendActionMessage(Outgoing);
    }

    /// <summary>Whatever arrives has all its arguments, and no number beyond all measure. Arrays that are missing altogether mean something.</summary>
    private void CheckArguments(PlayerAction action)
    {
        action.IntParams = action.IntParams is { } ints ? Lengthen(ints, Layout.ResultInt.ArgumentCount) : null;
        action.FloatParams = action.FloatParams is { } floats ? Lengthen(floats, Layout.ResultFloat.ArgumentCount) : null;
        action.BoolParams = action.BoolParams is { } bools ? Lengthen(bools, Layout.ResultBool.ArgumentCount) : null;
        foreach (ref float value in action.FloatParams.AsSpan())
        {
            value = Math.Abs(value) < MostOfAnything ? value : 0;
        }
    }

    private static T[]? MakeArray<T>(int length) => length > 0 ? new T[length] : null;

    private static T[]? Lengthen<T>(T[]? values, int length)
    {
        if ((values?.Length ?? 0) < length)
        {
            Array.Resize(ref values, length);
        }
        return values;
    }
}
