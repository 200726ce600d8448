using Tarvo.Enums;

namespace Corvane.Data;

/// <summary>How many teams race, and how many racers each has.</summary>
public sealed class RaceModeDefinition(ClientDataApi.RaceModeDefinition record) : DataDefinition<RaceMode, RaceModeDefinition>
{
    public RaceMode RaceMode => record.RaceMode;

    public int Teams => record.Teams;

    public int CharactersPerTeam => record.CharactersPerTeam;
}

/// <summary>Between how many laps a type of race may have.</summary>
public sealed class RaceTypeDefinition(ClientDataApi.RaceTypeDefinition record) : DataDefinition<RaceType, RaceTypeDefinition>
{
    public RaceType RaceType => record.RaceType;

    public int LapsMin => record.LapsMin;

    public int LapsMax => record.LapsMax;
}

/// <summary>Which balance a type of race has for drivers, power-ups and rewards.</summary>
public sealed class RaceBalanceDefinition(ClientDataApi.RaceBalanceDefinition record) : DataDefinition<RaceType, RaceBalanceDefinition>
{
    public RaceType RaceType => record.RaceType;

    public RaceMode RaceMode => record.RaceMode;

    public RaceResourceBalance ResourceBalance => record.ResourceBalance;

    public RaceCharacterBalance CharacterBalance => record.CharacterBalance;

    public RaceGlimletBalance GlimletBalance => record.GlimletBalance;
}

/// <summary>The level that a balance gives a power-up.</summary>
public sealed class RaceGlimletBalanceDefinition(ClientDataApi.RaceGlimletBalanceDefinition record) : DataDefinition<RaceGlimletBalance, RaceGlimletBalanceDefinition>
{
    public RaceGlimletBalance RaceGlimletBalance => record.RaceGlimletBalance;

    public Glimlet Glimlet => record.Glimlet;

    public BalanceMode BalanceMode => record.BalanceMode;

    public int Level => record.Level;
}
