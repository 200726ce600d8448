namespace Quillon;

/// <summary>The registry's view of a handle.</summary>
public interface ISystemRef
{
    void InternalReplaceSystem(ISystem? newSystem);

    void InternalRevokeSystem();
}
