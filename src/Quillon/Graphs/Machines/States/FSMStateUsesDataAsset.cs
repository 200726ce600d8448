/*
 * Looks up two data assets by name once, in the constructor, and exposes them for others to read.
 * Enter, update and leave are not overridden.
 */
namespace Quillon.Graphs;

/// <summary>Refers to two data assets, and does nothing with them by itself.</summary>
public sealed class FSMStateUsesDataAsset : FSMState
{
    public FSMStateUsesDataAsset(FiniteStateMachine fsm, DynamicIdentifier stateId, JSONCtorArgs args) : base(fsm, stateId) =>
        (DataAssetA, DataAssetB) = (GraphUtils.FindByName<DataAsset>(args.DataAssetNameA, stateId.Name), GraphUtils.FindByName<DataAsset>(args.DataAssetNameB, stateId.Name));

    public DataAsset? DataAssetA { get; }

    public DataAsset? DataAssetB { get; }

    public static new FSMStateUsesDataAsset ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// Names are taken from the assets found, not from the arguments, so a name that found nothing
    /// is written back as an empty one.
    /// </summary>
    public override string SerialiseRuntimeToJSON() => PlainJson.Write(new JSONCtorArgs { DataAssetNameA = DataAssetA.OrNull()?.Name ?? "", DataAssetNameB = DataAssetB.OrNull()?.Name ?? "" });

    public sealed class JSONCtorArgs
    {
        public string DataAssetNameA = "";
        public string DataAssetNameB = "";
    }
}
