namespace Quillon.Graphs;

// Where the graph editor draws what. The game reads it with the rest of a definition, and has no use for it.

/// <summary>A place in the editor.</summary>
public class NodeMetadataBasic
{
    public EditorPlace Position;
}

/// <summary>How a node is drawn.</summary>
public class NodeMetadata : NodeMetadataBasic
{
    public string Guid = "";
    public int InDirection;
    public int OutDirection;
    public bool Flipped;

    /// <summary>The node's identifier; one that cannot be read is made anew, and kept.</summary>
    public Guid GetGuid()
    {
        if (!System.Guid.TryParse(Guid, out Guid guid))
        {
            Guid = (guid = System.Guid.NewGuid()).ToString();
        }
        return guid;
    }
}

/// <summary>The same with the bends of its connections.</summary>
public sealed class NodeMetadataWithRouting : NodeMetadata
{
    public NodeMetadata[]? RoutingMetadata;
    public NodeMetadata[]? StateRoutingMetadata;
    public NodeMetadata[]? TransitionRoutingMetadata;
}

/// <summary>A coloured box behind some nodes.</summary>
public sealed class BackgroundMetadata : NodeMetadata
{
    public string Title = "";
    public EditorPlace Size;
    public EditorColour Colour;
    public bool MoveOverlaidNodes;
}

/// <summary>What the editor showed last.</summary>
public sealed class ViewMetadata
{
    public EditorPlace Translation;
    public float Zoom;

    public bool Valid => Zoom > 0;
}

public record struct EditorPlace(float x, float y);

public record struct EditorColour(float r, float g, float b, float a);
