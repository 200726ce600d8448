namespace Quillon;

/// <summary>Hears a message and calls back once it has done what it does about it.</summary>
public delegate void MessageCallbackWithCompletion(Action completed);

public delegate void MessageCallbackWithCompletion<T1>(ref T1 arg1, Action completed);

public delegate void MessageCallbackWithCompletion<T1, T2>(ref T1 arg1, ref T2 arg2, Action completed);

public delegate void MessageCallbackWithCompletion<T1, T2, T3>(ref T1 arg1, ref T2 arg2, ref T3 arg3, Action completed);

public delegate void MessageCallbackWithCompletion<T1, T2, T3, T4>(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, Action completed);

public delegate void MessageCallbackWithCompletion<T1, T2, T3, T4, T5>(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5, Action completed);
