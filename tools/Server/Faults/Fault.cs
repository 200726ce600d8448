using Tarvo.Enums;

namespace Server.Faults;

/// <summary>Something that goes wrong with a call, on purpose.</summary>
public sealed record Fault
{
    internal enum Kind { Late, Silent, Refused, Garbled, Cut, Status, Error, Damaged, Twice, Ban, Conflict, Redirect, OldVersion, Maintenance }

    /// <summary>The connection breaks before anything happens.</summary>
    public static readonly Fault Refused = new() { What = Kind.Refused };

    /// <summary>The call takes effect, but no answer ever comes.</summary>
    public static readonly Fault Silent = new() { What = Kind.Silent };

    /// <summary>The answer makes no sense.</summary>
    public static readonly Fault Garbled = new() { What = Kind.Garbled };

    /// <summary>Half the answer comes, then the connection breaks.</summary>
    public static readonly Fault Cut = new() { What = Kind.Cut };

    /// <summary>The answer brings updates again that the game has confirmed.</summary>
    public static readonly Fault Twice = new() { What = Kind.Twice };

    /// <summary>The login finds a banned player.</summary>
    public static readonly Fault Ban = new() { What = Kind.Ban };

    /// <summary>The login finds two players who claim the device.</summary>
    public static readonly Fault Conflict = new() { What = Kind.Conflict };

    /// <summary>The server has moved to another address of this machine.</summary>
    public static readonly Fault Redirect = new() { What = Kind.Redirect };

    /// <summary>The game has to be updated.</summary>
    public static readonly Fault OldVersion = new() { What = Kind.OldVersion };

    /// <summary>The server is being worked on.</summary>
    public static readonly Fault Maintenance = new() { What = Kind.Maintenance };

    private Fault() { }

    internal Kind What { get; private init; }

    /// <summary>Seconds, or an HTTP status.</summary>
    internal double Amount { get; private init; }

    internal ErrorCodes Code { get; private init; }

    internal Severity Severity { get; private init; }

    /// <summary>The field of the answer that is concerned.</summary>
    internal string Part { get; private init; } = "";

    /// <summary>The answer takes its time.</summary>
    public static Fault Late(double seconds) => new() { What = Kind.Late, Amount = seconds };

    /// <summary>Nothing but an HTTP status comes back.</summary>
    public static Fault Status(int status) => new() { What = Kind.Status, Amount = status };

    /// <summary>The server refuses the call in its own words.</summary>
    public static Fault Error(ErrorCodes code, Severity severity) => new() { What = Kind.Error, Code = code, Severity = severity };

    /// <summary>The answer can be read, but one field of it holds noise, such as the definitions of a login. The gatekeeper names an address that is none.</summary>
    public static Fault Damaged(string part) => new() { What = Kind.Damaged, Part = part };

    /// <summary>A fault without further details, by its name, or damage to a field, such as "Damaged.GameDefinitions".</summary>
    public static Fault Parse(string name) => name.Split('.') is [nameof(Kind.Damaged), var part] ? Damaged(part) :
        Enum.TryParse(name, ignoreCase: true, out Kind kind) && kind is not (Kind.Late or Kind.Status or Kind.Error or Kind.Damaged) ? new Fault { What = kind } : throw new ArgumentException($"There is no fault '{name}'");
}
