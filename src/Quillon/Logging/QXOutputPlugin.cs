namespace Quillon;

/// <summary>The way to a log that the system itself keeps, beside the engine's.</summary>
public abstract class QXOutputPlugin
{
    public abstract void InternalSetDevelopmentBuild(bool isDevelopmentBuild);

    public abstract void InternalTestNativeLogError();
}
