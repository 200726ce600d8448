namespace Corvane.Ui.Binding;

/// <summary>Puts four numbers together. A change that nobody would see is not passed on.</summary>
public sealed class GlueNodeVector4 : GlueNodeVector<Vector4>, IGlueNode, IGlueTarget<float, float, float, float>
{
    public IGlueSource<float>? Input1 { get; set; }

    public IGlueSource<float>? Input2 { get; set; }

    public IGlueSource<float>? Input3 { get; set; }

    public IGlueSource<float>? Input4 { get; set; }

    protected override Vector4 InternalGetValue() => new(GlueUtils.GetValueSafe(Input1), GlueUtils.GetValueSafe(Input2), GlueUtils.GetValueSafe(Input3), GlueUtils.GetValueSafe(Input4));

    protected override float DistanceSquared(Vector4 before, Vector4 now) => Vector4.DistanceSquared(before, now);
}
