namespace Pictures.Commands;

/// <summary>A command cannot be done, for a reason that whoever gave it can mend.</summary>
internal class MistakenCommandException(string reason) : Exception(reason);
