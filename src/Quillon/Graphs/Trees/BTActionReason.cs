namespace Quillon.Graphs;

public enum BTActionReason { RemoveActiveNode, NewLeafNode, ClearUser, Forced }
