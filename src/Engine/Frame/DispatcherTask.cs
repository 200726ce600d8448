namespace Engine;

/// <summary>Work for the main thread, without arguments and without a result.</summary>
public delegate void DispatcherTask();
