namespace Quillon.Graphs;

/// <summary>Names a value in the storage of a user, as definitions write it.</summary>
public abstract class StoredValueArgs
{
    public string Name = "";
    public string Node = "";
    public string FSM = "";

    internal DynamicStorageKey Key => new(Name, Node, FSM);
}
