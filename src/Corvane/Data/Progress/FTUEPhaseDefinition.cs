using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>A chapter of the tutorial.</summary>
public sealed class FTUEPhaseDefinition(ClientDataApi.FTUEPhaseDefinition record) : DataDefinition<FTUEPhase, FTUEPhaseDefinition>
{
    public FTUEPhase FTUEPhase => record.FtuePhase;

    /// <summary>The place of the chapter in the player's list of finished ones.</summary>
    public int BitfieldIndex => record.BitfieldIndex;

    /// <summary>The name by which a scene starts it.</summary>
    public string Trigger => record.Trigger ?? "";

    public bool Enforced => record.Enforced;

    public IReadOnlyList<FTUEStageDefinition> Stages { get; } = [.. record.Stages?.OfType<ClientDataApi.FTUEStage>().Select(stage => new FTUEStageDefinition(stage)) ?? []];
}
