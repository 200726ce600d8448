namespace Quillon;

/// <summary>A list of listeners of any kind.</summary>
public interface IFastAction
{
    int GetInvocationListCount();
}
