namespace System.Runtime.CompilerServices;

/// <summary>Lets the old platform that compilers load generators on know records.</summary>
internal static class IsExternalInit;
