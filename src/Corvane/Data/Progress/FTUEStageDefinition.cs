namespace Corvane.Data.Progress;

/// <summary>One lesson of a chapter of the tutorial: what happens in it, in its order.</summary>
public sealed class FTUEStageDefinition(ClientDataApi.FTUEStage record)
{
    public string Stage => record.Stage ?? "";

    public IReadOnlyList<FTUECommandDefinition> Commands { get; } = [.. record.Commands?.OfType<ClientDataApi.FTUECommand>().Select(command => new FTUECommandDefinition(command)) ?? []];
}
