using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What a rule has to go by: whose call it is, the game as it was built, the time, and luck.</summary>
internal sealed class Call(GameServer server, Account account)
{
    public GameServer Server => server;

    public Account Account => account;

    /// <summary>Rules change it as they like; the game hears of all that is new in it.</summary>
    public PlayerState State => account.State;

    public GameData Game => server.Game;

    public Chance Chance => server.Chance;

    public long Now { get; } = server.Clock.Now;

    /// <summary>The player has been given or has paid something: that must be safe before the answer goes out, or it does not count.</summary>
    public bool IsBinding { get; set; }

    /// <summary>What the things that are being given come in: a <see cref="Tarvo.Enums.ChestType"/> or a <see cref="Tarvo.Enums.StoreBundles"/>; 0 for nothing.</summary>
    public int Source { get; private set; }

    /// <summary>Gives what something holds.</summary>
    public void Unpack(int source, Action give)
    {
        int outer = Source;
        Source = source;
        give();
        Source = outer;
    }

    /// <summary>Ends a rule that does not allow what was asked for; nothing changes.</summary>
    public static void Require(bool condition, ErrorCodes refusal)
    {
        if (!condition)
        {
            throw new RuleBrokenException(refusal);
        }
    }

    /// <summary>Something that has to be there for the rule to apply.</summary>
    public static T Require<T>(T? thing, ErrorCodes refusal) where T : class => thing ?? throw new RuleBrokenException(refusal);
}
