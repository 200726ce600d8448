namespace Corvane.Ui.Binding;

/// <summary>A target with four inputs.</summary>
public interface IGlueTarget<in T1, in T2, in T3, in T4> : IGlueTarget
{
    IGlueSource<T1> Input1 { set; }

    IGlueSource<T2> Input2 { set; }

    IGlueSource<T3> Input3 { set; }

    IGlueSource<T4> Input4 { set; }

    void IGlueTarget.ConnectSource(IGlueSource source, int index, List<string>? errors)
    {
        switch (index)
        {
            case 0: Input1 = GlueUtils.Cast<T1>(source, errors); break;
            case 1: Input2 = GlueUtils.Cast<T2>(source, errors); break;
            case 2: Input3 = GlueUtils.Cast<T3>(source, errors); break;
            case 3: Input4 = GlueUtils.Cast<T4>(source, errors); break;
        }
    }
}
