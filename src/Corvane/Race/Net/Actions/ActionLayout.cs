using Corvane.Data.Racing;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Where one type of race action keeps its arguments: one definition for each of the three arrays, on the way out and on the way back.</summary>
/// <param name="name">What the names of the type's definitions end in.</param>
public sealed class ActionLayout(string name)
{
    /// <summary>For an array that the action does without.</summary>
    private static readonly RaceActionDefinition s_none = new(new ClientDataApi.RaceActionDefinition { ArgNetworkID = -1, ArgAbstractIDA = -1, ArgAbstractIDB = -1 });

    public RaceActionDefinition SendInt { get; } = Find("SendInt" + name);

    public RaceActionDefinition SendFloat { get; } = Find("SendFloat" + name);

    public RaceActionDefinition SendBool { get; } = Find("SendBool" + name);

    public RaceActionDefinition ResultInt { get; } = Find("ResultInt" + name);

    public RaceActionDefinition ResultFloat { get; } = Find("ResultFloat" + name);

    public RaceActionDefinition ResultBool { get; } = Find("ResultBool" + name);

    private static RaceActionDefinition Find(string name) =>
        (Enum.TryParse(name, out RaceAction action) ? RaceActionDefinition.Get(action) : null) ?? s_none;
}
