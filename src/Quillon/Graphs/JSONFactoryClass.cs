using System.Reflection;

namespace Quillon.Graphs;

/// <summary>A class that definitions may name: how it is made, and the record of its arguments for tools.</summary>
public sealed record JSONFactoryClass(Type ClassType, MethodInfo ConstructInstanceMethod, Type? JSONCtorArgsType);
