using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Race.Net.Actions;

/// <summary>Where one type of race action keeps its arguments: one definition for each of the three arrays, on the way out and on the way back.</summary>
/// <param name="name">What the names of the type's definitions end in.</param>
public sealed class ActionLayout(string name)
{
    public RaceActionDefinition SendInt { get; } = Find("SendInt" + name);

    public RaceActionDefinition SendFloat { get; } = Find("SendFloat" + name);

    public RaceActionDefinition SendBool { get; } = Find("SendBool" + name);

    public RaceActionDefinition ResultInt { get; } = Find("ResultInt" + name);

    public RaceActionDefinition ResultFloat { get; } = Find("ResultFloat" + name);

    public RaceActionDefinition ResultBool { get; } = Find("ResultBool" + name);

    /// <summary>A type that has nothing to say in an array has no definition for it.</summary>
    private static RaceActionDefinition Find(string name) =>
        (Enum.TryParse(name, out RaceAction action) ? RaceActionDefinition.Get(action) : null) ?? RaceActionDefinition.None;
}
