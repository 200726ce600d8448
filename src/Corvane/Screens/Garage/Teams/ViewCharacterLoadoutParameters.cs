using Corvane.Meta.Roster;

namespace Corvane.Screens.Garage;

/// <summary>A team of the player's.</summary>
public sealed class ViewCharacterLoadoutParameters(CharactersManager.CachedCharacterSlot[] characterSlots) : ViewParameters
{
    public CharactersManager.CachedCharacterSlot[] CharacterSlots => characterSlots;

    /// <summary>The first driver races alone.</summary>
    public bool SoloMode { get; init; }

    /// <summary>Whether one sees who goes together well.</summary>
    public bool ShowSynergy { get; init; } = true;
}
