namespace Corvane.Ui.Binding;

/// <summary>A target with one input.</summary>
public interface IGlueTarget<in T> : IGlueTarget
{
    IGlueSource<T> Input { set; }

    void IGlueTarget.ConnectSource(IGlueSource source, int index, List<string>? errors) => Input = GlueUtils.Cast<T>(source, errors);
}
