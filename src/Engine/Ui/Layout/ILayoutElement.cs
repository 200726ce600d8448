namespace Engine;

/// <summary>Knows how large its element would like to be: text, pictures, groups.</summary>
public interface ILayoutElement
{
    /// <summary>The size wanted on an axis (0 is the width), or a negative number for no wish. Heights may depend on the width.</summary>
    float PreferredSize(int axis);
}
