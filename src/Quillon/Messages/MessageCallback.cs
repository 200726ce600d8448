namespace Quillon;

/// <summary>Hears a message. What it changes in the arguments, later subscribers and the publisher see.</summary>
public delegate void MessageCallback();

public delegate void MessageCallback<T1>(ref T1 arg1);

public delegate void MessageCallback<T1, T2>(ref T1 arg1, ref T2 arg2);

public delegate void MessageCallback<T1, T2, T3>(ref T1 arg1, ref T2 arg2, ref T3 arg3);

public delegate void MessageCallback<T1, T2, T3, T4>(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4);

public delegate void MessageCallback<T1, T2, T3, T4, T5>(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5);
