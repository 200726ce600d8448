using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>The subscribers of a message whose publisher waits for them, and its publications that are under way.</summary>
public abstract class ExchangeHandleWithCompletionBase<TCallback> : ExchangeHandleBase<TCallback>, ICompletionHandle where TCallback : Delegate
{
    private readonly HashSet<CompletionData> m_inProgress = [];
    private bool m_includeDebugInformation;

    public void EnableDebugInformation(bool enabled) => m_includeDebugInformation = enabled;

    /// <summary>Publications that are under way end without a word.</summary>
    public override void Invalidate()
    {
        base.Invalidate();
        foreach (CompletionData data in m_inProgress)
        {
            data.Invalidate();
        }
        m_inProgress.Clear();
    }

    /// <summary>Begins a publication; without subscribers it is finished at once.</summary>
    protected bool TryGetCompletionData(Action finishedCallback, [NotNullWhen(true)] out ICompletionData? completionData)
    {
        completionData = null;
        if (Subscribers.Count == 0)
        {
            finishedCallback();
            return false;
        }
        CompletionData? data = null;
        data = new CompletionData(Subscribers, m_includeDebugInformation, () =>
        {
            m_inProgress.Remove(data!);
            finishedCallback();
        });
        m_inProgress.Add(data);
        completionData = data;
        return true;
    }
}
