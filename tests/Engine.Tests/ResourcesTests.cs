using System.Runtime.CompilerServices;

namespace Engine.Tests;

public sealed class ResourcesTests
{
    /// <summary>A kind of asset of which the test alone loads any.</summary>
    private sealed record Recording(string Name);

    [Fact]
    public void Only_assets_in_use_stay_loaded()
    {
        int loads = 0;
        Resources.Register(name => { loads++; return new Recording(name); }, unload: true);
        Recording used = Resources.Load<Recording>("used")!;
        LoadAndForget("unused");

        Resources.UnloadUnused();

        Assert.Same(used, Resources.Load<Recording>("used"));
        Assert.Equal(2, loads);
        LoadAndForget("unused");
        Assert.Equal(3, loads);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void LoadAndForget(string name) => Resources.Load<Recording>(name);
}
