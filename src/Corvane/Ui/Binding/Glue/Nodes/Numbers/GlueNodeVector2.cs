namespace Corvane.Ui.Binding;

/// <summary>Puts two numbers together. A change that nobody would see is not passed on.</summary>
public sealed class GlueNodeVector2 : GlueNodeVector<Vector2>, IGlueNode, IGlueTarget<float, float>
{
    public IGlueSource<float>? Input1 { get; set; }

    public IGlueSource<float>? Input2 { get; set; }

    protected override Vector2 InternalGetValue() => new(GlueUtils.GetValueSafe(Input1), GlueUtils.GetValueSafe(Input2));

    protected override float DistanceSquared(Vector2 before, Vector2 now) => Vector2.DistanceSquared(before, now);
}
