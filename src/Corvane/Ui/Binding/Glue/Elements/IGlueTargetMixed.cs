namespace Corvane.Ui.Binding;

/// <summary>A target with one input, which stands first, and a list of others.</summary>
public interface IGlueTargetMixed<T1, T2> : IGlueTarget<T1>, IGlueTargetMany<T2>
{
    void IGlueTarget.ConnectSource(IGlueSource source, int index, List<string>? errors)
    {
        if (index == 0)
        {
            Input = GlueUtils.Cast<T1>(source, errors);
        }
        else
        {
            Inputs.Add(GlueUtils.Cast<T2>(source, errors));
        }
    }
}
