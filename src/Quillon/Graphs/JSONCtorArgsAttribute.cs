namespace Quillon.Graphs;

/// <summary>Marks the nested record that holds what a class is constructed with.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public class JSONCtorArgsAttribute : Attribute;
