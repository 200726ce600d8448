/*
 * Passes through the fields of one balance record, reading them from it at each access.
 */
using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>The level that a balance gives a power-up.</summary>
public sealed class RaceGlimletBalanceDefinition(ClientDataApi.RaceGlimletBalanceDefinition record) : DataDefinition<RaceGlimletBalance, RaceGlimletBalanceDefinition>
{
    public RaceGlimletBalance RaceGlimletBalance => record.RaceGlimletBalance;

    public Glimlet Glimlet => record.Glimlet;

    public BalanceMode BalanceMode => record.BalanceMode;

    /// <summary>
    /// RaceBalanceDefinition.GetEqualLevel returns this, or 0 when it finds no definition.
    /// </summary>
    public int Level => record.Level;
}
