namespace Corvane.Screens.Chests;

/// <summary>What came from one place.</summary>
public sealed class ViewSourcedContentParameters(SourcedContent sourcedContent) : ViewParameters
{
    public SourcedContent SourcedContent => sourcedContent;

    /// <summary>Whether the player has looked into the box.</summary>
    public bool IsOpen { get; init; }
}
