namespace Server.Accounts;

/// <summary>A season that the player was in when the server's clock went back to an earlier one.</summary>
/// <param name="Season">Its number.</param>
/// <param name="Races">Those that the player had driven in it.</param>
/// <param name="LastChangeTime">When the last of them was, or when the season began for the player.</param>
/// <param name="RacesBefore">Those that the player had driven in the earlier season before it had ended. They count on in it.</param>
public sealed record InterruptedSeason(int Season, int Races, long LastChangeTime, int RacesBefore);
