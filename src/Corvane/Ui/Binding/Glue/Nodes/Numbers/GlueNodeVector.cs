namespace Corvane.Ui.Binding;

public abstract class GlueNodeVector<T> : GlueNode<T>
{
    private const float Unseen = 1e-10f;

    protected sealed override bool TellsChangesOnly => true;

    protected sealed override bool IsSame(T? before, T? now) => DistanceSquared(before!, now!) < Unseen;

    protected abstract float DistanceSquared(T before, T now);
}
