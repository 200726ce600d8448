using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's resources. Who shows the way to the next level hears of its changes before they happen.</summary>
public sealed class ResourceStateDictionary() : StateDictionary<Tarvo.Enums.Resources, ResourceState, Resource>(
    record => record.Type, type => new Resource { Type = type }, record => new ResourceState(record))
{
    /// <summary>Comes with the records of experience and level that are about to be applied, while the old amounts still count.</summary>
    public static FastAction<IReadOnlyList<Resource>, UpdateOperations>? OnXPOrLevelChanging { get; set; }

    public override void IngestUpdate(Resource?[]? records, UpdateOperations operation, bool reverse)
    {
        Resource[] progress = [.. records?.OfType<Resource>().Where(record => record.Type is Tarvo.Enums.Resources.XP or Tarvo.Enums.Resources.Level) ?? []];
        if (progress.Length > 0 && !reverse)
        {
            OnXPOrLevelChanging.Invoke(progress, operation);
        }
        base.IngestUpdate(records, operation, reverse);
    }
}
