using Record = ClientDataApi.TrackDefinition;

namespace Corvane.Data;

/// <summary>A track that can be raced on.</summary>
public sealed class TrackDefinition : DataDefinition<string, TrackDefinition>
{
    public TrackDefinition(Record record) => Record = record;

    public Record Record { get; }

    public string SceneName => Record.SceneName ?? "";

    public int LapCount { get; set; } = 3;

    /// <summary>A copy whose lap count a race may change.</summary>
    public TrackDefinition Clone() => new(Record) { LapCount = LapCount };
}
