using Corvane.Data;
using Corvane.Localisation;

namespace Corvane.Screens.Lobby;

/// <summary>The lines that pass the time while a race is sought.</summary>
public static class MatchMakingMessageManager
{
    /// <summary>The line after so many others; after the last one comes the first.</summary>
    public static string GetMessage(int count) => DataManager.GameDefinitions?.MatchMakingMessageCycle is { Length: > 0 } cycle && count >= 0
        ? StringTable.GetString(cycle[count % cycle.Length]!.MatchMakingMessage)
        : "";
}
