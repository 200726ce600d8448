/*
 * Answers both plugin calls, whatever the flag passed in, with one error sent through
 * QXOutput.LogError that names the active platform.
 */
namespace Quillon;

/// <summary>For systems whose log nobody has connected yet.</summary>
public sealed class QXOutputPluginUnsupported : QXOutputPlugin
{
    public override void InternalSetDevelopmentBuild(bool isDevelopmentBuild) => Report();

    public override void InternalTestNativeLogError() => Report();

    private static void Report() => QXOutput.LogError($"Native logging is not supported in platform {PlatformUtils.GetActivePlatformIdentifier()}.");
}
