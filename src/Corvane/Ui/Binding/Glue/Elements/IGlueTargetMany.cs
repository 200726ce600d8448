namespace Corvane.Ui.Binding;

/// <summary>A target with any number of inputs of one type. Sources of other types are left out.</summary>
public interface IGlueTargetMany<T> : IGlueTarget
{
    List<IGlueSource<T>> Inputs { get; }

    void IGlueTarget.ConnectSource(IGlueSource source, int index, List<string>? errors)
    {
        if (source is IGlueSource<T> fitting)
        {
            Inputs.Add(fitting);
        }
    }
}
