namespace Corvane.Platform;

/// <summary>A file that the game ships with cannot be used. The message tells the player which one, and how to mend it.</summary>
public sealed class DamagedContentException(string file, Exception? why)
    : Exception($"The file '{file}' of the game is missing or damaged: {why?.Message.TrimEnd('.') ?? "it is empty"}. Install the game again; what you have reached is kept.", why)
{
    public string File => file;

    /// <summary>The player can do nothing with where in the program it was noticed.</summary>
    public override string ToString() => Message;

    /// <summary>Does something with a shipped file, and names that file if it cannot be done.</summary>
    public static void Guard(string file, Action read)
    {
        try
        {
            read();
        }
        catch (Exception failure) when (failure is not DamagedContentException)
        {
            throw new DamagedContentException(file, failure);
        }
    }
}
