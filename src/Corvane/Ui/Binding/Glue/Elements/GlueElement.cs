namespace Corvane.Ui.Binding;

/// <summary>The half of a source or node that all have in common.</summary>
public abstract class GlueElement<T> : IGlueSource<T>
{
    public List<IGlueTarget> Outputs { get; } = [];

    public abstract T GetValue();

    /// <summary>Tells all who follow, one after the other, through to the last control. What one of them does wrong stays with it.</summary>
    protected void RefreshOutputs()
    {
        foreach (IGlueTarget target in Outputs)
        {
            GlueUtils.Try(target, static one => one.Refresh());
        }
    }
}
