using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>All that buying a bundle changes: the price as a loss, and what is in it.</summary>
public sealed class StoreBundleResourceChange
{
    public Dictionary<Tarvo.Enums.Resources, int> Changes { get; } = [];

    public List<CharacterChange> Characters { get; } = [];

    public List<CharacterCardChange> CharacterCards { get; } = [];

    public List<GlimletChange> Glimlets { get; } = [];

    public List<CarPartChange> CarParts { get; } = [];

    public List<RandomCarPartChange> RandomCarParts { get; } = [];

    public List<ProfileItemChange> ProfileItems { get; } = [];

    public List<ProfileItemChange> ProfileBadges { get; } = [];

    public List<ProfileItemChange> ProfileTitles { get; } = [];

    public ChestType Chest { get; set; }
}
