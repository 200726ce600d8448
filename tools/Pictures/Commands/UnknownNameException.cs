namespace Pictures.Commands;

/// <summary>A command was given the name of something that the game does not have.</summary>
internal sealed class UnknownNameException(string name, IEnumerable<string> known) : MistakenCommandException($"there is no '{name}', but {string.Join(", ", known)}");
