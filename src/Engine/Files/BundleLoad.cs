namespace Engine;

/// <summary>A bundle on its way.</summary>
public sealed class BundleLoad : AsyncOperation
{
    /// <summary>Null until the operation has ended, and when it failed.</summary>
    public Bundle? Bundle { get; private set; }

    internal void Complete(Bundle bundle)
    {
        Bundle = bundle;
        Complete();
    }
}
