namespace Quillon;

/// <summary>For desktops: the console is log enough.</summary>
public sealed class QXOutputPluginMacOS : QXOutputPlugin
{
    public override void InternalSetDevelopmentBuild(bool isDevelopmentBuild) { }

    public override void InternalTestNativeLogError() { }
}
