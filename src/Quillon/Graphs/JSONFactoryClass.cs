using System.Reflection;

namespace Quillon.Graphs;

/// <summary>A class that definitions may name: the method that makes it, if it needs arguments, and the record of these for tools.</summary>
public sealed record JSONFactoryClass(Type ClassType, MethodInfo? ConstructInstanceMethod, Type? JSONCtorArgsType);
