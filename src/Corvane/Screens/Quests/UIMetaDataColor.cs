namespace Corvane.Screens.Quests;

/// <summary>What of a card takes one of the colours that its definition names.</summary>
public sealed class UIMetaDataColor
{
    public Image[] Images { get; set; } = [];
}
