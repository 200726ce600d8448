namespace Quillon;

/// <summary>The way to a log that the system itself keeps, beside the engine's.</summary>
public abstract class QXOutputPlugin
{
    public abstract void InternalSetDevelopmentBuild(bool isDevelopmentBuild);

    public abstract void InternalTestNativeLogError();
}

/// <summary>For desktops: the console is log enough.</summary>
public sealed class QXOutputPluginMacOS : QXOutputPlugin
{
    public override void InternalSetDevelopmentBuild(bool isDevelopmentBuild) { }

    public override void InternalTestNativeLogError() { }
}

/// <summary>For systems whose log nobody has connected yet.</summary>
public sealed class QXOutputPluginUnsupported : QXOutputPlugin
{
    public override void InternalSetDevelopmentBuild(bool isDevelopmentBuild) => Report();

    public override void InternalTestNativeLogError() => Report();

    private static void Report() => QXOutput.LogError($"Native logging is not supported in platform {PlatformUtils.GetActivePlatformIdentifier()}.");
}
