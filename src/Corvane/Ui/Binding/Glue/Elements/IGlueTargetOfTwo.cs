namespace Corvane.Ui.Binding;

/// <summary>A target with two inputs.</summary>
public interface IGlueTarget<in T1, in T2> : IGlueTarget
{
    IGlueSource<T1> Input1 { set; }

    IGlueSource<T2> Input2 { set; }

    void IGlueTarget.ConnectSource(IGlueSource source, int index, List<string>? errors)
    {
        switch (index)
        {
            case 0: Input1 = GlueUtils.Cast<T1>(source, errors); break;
            case 1: Input2 = GlueUtils.Cast<T2>(source, errors); break;
        }
    }
}
