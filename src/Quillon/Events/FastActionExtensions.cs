namespace Quillon;

/// <summary>Lets callers raise a list that may still be absent.</summary>
public static class FastActionExtensions
{
    public static void Invoke(this FastAction? fastAction) => FastAction.Invoke(fastAction);

    public static void Invoke<T>(this FastAction<T>? fastAction, T arg) => FastAction<T>.Invoke(fastAction, arg);

    public static void Invoke<T1, T2>(this FastAction<T1, T2>? fastAction, T1 arg1, T2 arg2) => FastAction<T1, T2>.Invoke(fastAction, arg1, arg2);

    public static void Invoke<T1, T2, T3>(this FastAction<T1, T2, T3>? fastAction, T1 arg1, T2 arg2, T3 arg3) =>
        FastAction<T1, T2, T3>.Invoke(fastAction, arg1, arg2, arg3);

    /// <summary>The list with a listener, which it holds no second time.</summary>
    public static TFastAction? AddUnique<TFastAction, TAction>(this FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
        where TFastAction : FastActionBase<TFastAction, TAction>, new() where TAction : Delegate => FastActionBase<TFastAction, TAction>.AddUnique(fastAction, listener);
}
