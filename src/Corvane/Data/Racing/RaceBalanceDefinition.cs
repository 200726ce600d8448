using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>Which balance a type of race has for drivers, power-ups and rewards.</summary>
public sealed class RaceBalanceDefinition(ClientDataApi.RaceBalanceDefinition record) : DataDefinition<RaceType, RaceBalanceDefinition>
{
    public RaceType RaceType => record.RaceType;

    public RaceMode RaceMode => record.RaceMode;

    public RaceResourceBalance ResourceBalance => record.ResourceBalance;

    public RaceCharacterBalance CharacterBalance => record.CharacterBalance;

    public RaceGlimletBalance GlimletBalance => record.GlimletBalance;

    /// <summary>The level of every power-up in a race of this type whose levels are equal; 0 where they cannot be.</summary>
    public static int GetEqualLevel(RaceType type) => Get(type) is { } balance ? RaceGlimletBalanceDefinition.Get(balance.GlimletBalance)?.Level ?? 0 : 0;
}
