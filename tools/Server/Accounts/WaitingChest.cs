using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>A box that waits for its place.</summary>
public sealed record WaitingChest(ChestOrigin Place, ChestType Type);
