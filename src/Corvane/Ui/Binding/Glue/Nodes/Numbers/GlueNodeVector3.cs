namespace Corvane.Ui.Binding;

/// <summary>Puts three numbers together. A change that nobody would see is not passed on.</summary>
public sealed class GlueNodeVector3 : GlueNodeVector<Vector3>, IGlueNode, IGlueTarget<float, float, float>
{
    public IGlueSource<float>? Input1 { get; set; }

    public IGlueSource<float>? Input2 { get; set; }

    public IGlueSource<float>? Input3 { get; set; }

    protected override Vector3 InternalGetValue() => new(GlueUtils.GetValueSafe(Input1), GlueUtils.GetValueSafe(Input2), GlueUtils.GetValueSafe(Input3));

    protected override float DistanceSquared(Vector3 before, Vector3 now) => Vector3.DistanceSquared(before, now);
}
