namespace Corvane.Ui.Binding;

/// <summary>A value between two others.</summary>
public sealed class GlueNodeLerp<T> : GlueNode<T>, IGlueNode, IGlueTarget<float, T, T>
{
    /// <summary>How far it is on the way from the second input to the third.</summary>
    public IGlueSource<float>? Input1 { get; set; }

    public IGlueSource<T>? Input2 { get; set; }

    public IGlueSource<T>? Input3 { get; set; }

    protected override T InternalGetValue() => GenericMaths<T>.Lerp(GlueUtils.GetValueSafe(Input2)!, GlueUtils.GetValueSafe(Input3)!, GlueUtils.GetValueSafe(Input1));
}
