namespace Server.Game;

/// <summary>What stands on the boards beside the players, and what places bring.</summary>
public sealed record BoardPlans(int InventedDrivers, BoardPlan Prestige, BoardPlan RunWins, BoardPlan TimeTrial);
