using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>One thing to choose for the banner.</summary>
/// <param name="name">What it is called.</param>
/// <param name="image">How it looks; null for a text, which is its name.</param>
/// <param name="imageColour">The colour that the picture takes.</param>
/// <param name="backColour">What lies behind it.</param>
/// <param name="isUnlocked">The player has it.</param>
/// <param name="isChosen">It is tried on.</param>
/// <param name="isWorn">It is on the banner that the player has saved.</param>
/// <param name="itemType">What kind of thing it is; 0 for a colour or a tier.</param>
public sealed class ViewPlayerProfileOptionSlotParameters(string name, Sprite? image, Colour imageColour, Colour backColour, bool isUnlocked, bool isChosen, bool isWorn, ProfileItemType itemType = 0) : ViewParameters
{
    public string Name => name;

    public Sprite? Image => image;

    public Colour ImageColour => imageColour;

    public Colour BackColour => backColour;

    public bool IsUnlocked => isUnlocked;

    public bool IsChosen => isChosen;

    public bool IsWorn => isWorn;

    public ProfileItemType ItemType => itemType;

    /// <summary>A pattern, and the banner whose colours it takes; null for all else.</summary>
    public (ProfileItem Item, ProfileLoadoutState Banner)? Pattern { get; init; }

    /// <summary>A badge in its tier, for what shows both.</summary>
    public ViewProfileBadgeDefinitionParameters? Badge { get; init; }

    /// <summary>The player has won it and not looked at it yet.</summary>
    public bool IsNew { get; init; }
}
