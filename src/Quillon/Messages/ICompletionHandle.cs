namespace Quillon;

/// <summary>An exchange's view of handles whose publishers wait.</summary>
public interface ICompletionHandle
{
    /// <summary>Lets publications from now on tell who did not finish in time.</summary>
    void EnableDebugInformation(bool enabled);
}
