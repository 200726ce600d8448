namespace Engine;

/// <summary>The objects that show one entry of a list at the moment, and another one later.</summary>
public class ItemHolder
{
    public RectTransform Root { get; set; } = null!;

    /// <summary>Which entry is shown.</summary>
    public int ItemIndex { get; internal set; }

    /// <summary>The place in the row; lists without ends come back to an entry at several of them.</summary>
    internal int Slot { get; set; }
}
