namespace Corvane.Ui.Binding;

/// <summary>Gives values to others. When they change it tells these to refresh, and they ask for the value.</summary>
public interface IGlueSource : IGlueElement
{
    /// <summary>Whom it tells, in this order.</summary>
    List<IGlueTarget> Outputs { get; }

    void ConnectTarget(IGlueTarget target) => Outputs.Add(target);

    string? DebugGetValue();
}
