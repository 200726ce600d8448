namespace Quillon.Graphs;

/// <summary>A user's step from one leaf to another.</summary>
public sealed class BTNodeChangeAction : GraphChange<BTNodeChangeAction>
{
    public BTActionReason Reason { get; private set; }

    public IBTNode? FromNode { get; private set; }

    public IBTNode? ToNode { get; private set; }

    public static BTNodeChangeAction Create(BTActionReason reason, IBTNode? fromNode = null, IBTNode? toNode = null, BTNodeChangeAction? parentAction = null, object? context = null, DateTime actionTime = default)
    {
        BTNodeChangeAction made = Take(parentAction, context, actionTime);
        (made.Reason, made.FromNode, made.ToNode) = (reason, fromNode, toNode);
        return made;
    }

    public override string ToString() => $"From: {FromNode?.Id.Name ?? "null"}, To: {ToNode?.Id.Name ?? "null"}, Reason: {Reason}, Time: {ActionTime}";

    protected override void CopyFrom(BTNodeChangeAction other) => (Reason, FromNode, ToNode) = (other.Reason, other.FromNode, other.ToNode);
}
