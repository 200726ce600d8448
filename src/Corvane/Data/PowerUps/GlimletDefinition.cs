using Corvane.Data.Cards;
using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.GlimletDefinition;

namespace Corvane.Data.PowerUps;

/// <summary>A power-up: what it does to racers, its strength at each level, and how it is shown.</summary>
public sealed class GlimletDefinition(Record record) : DataDefinition<Glimlet, GlimletDefinition>
{
    public Glimlet GlimletID => record.Glimlet;

    public string Name => StringTable.GetString(record.Label?.Name ?? 0);

    public string FullName => StringTable.GetString(record.Label?.FullName ?? 0);

    public string Description => StringTable.GetString(record.Label?.Description ?? 0);

    public string SubTitle => StringTable.GetString(record.Label?.SubTitle ?? 0);

    public string DisplayedStat1Name => StringTable.GetString(record.Label?.Stat1 ?? 0);

    public string DisplayedStat2Name => StringTable.GetString(record.Label?.Stat2 ?? 0);

    public string DisplayedStat3Name => StringTable.GetString(record.Label?.Stat3 ?? 0);

    public string DisplayedStat4Name => StringTable.GetString(record.Label?.Stat4 ?? 0);

    public Sprite? Icon => record.Image?.Icon.Asset<Sprite>();

    public Sprite? RaceIcon => record.Image?.RaceIcon.Asset<Sprite>();

    public Sprite? HudIcon => record.Image?.AttackIcon.Asset<Sprite>();

    public Sprite? SecondaryIcon => record.Image?.SecondaryIcon.Asset<Sprite>();

    /// <summary>What it does, in a film.</summary>
    public VideoClip? AbilityVideo => record.AbilityVideo.Asset<VideoClip>();

    public Sprite? RewardIcon => record.Image?.Singular.Asset<Sprite>();

    public Sprite? Stat1 => record.Image?.Stat1.Asset<Sprite>();

    public Sprite? Stat2 => record.Image?.Stat2.Asset<Sprite>();

    public Sprite? Stat3 => record.Image?.Stat3.Asset<Sprite>();

    public Sprite? Stat4 => record.Image?.Stat4.Asset<Sprite>();

    /// <summary>Several charges go off one by one.</summary>
    public bool DeploySequential => record.DeploySequential;

    /// <summary>How long a racer suffers from a hit, in seconds, before all modifiers.</summary>
    public float DamageDuration => record.DamageDuration;

    /// <summary>The speed of a racer that was hit.</summary>
    public float DamageSpeedOverride => record.DamageSpeedOverride;

    /// <summary>It can hit its owner's team.</summary>
    public bool AllowFriendlyFire => record.AllowFriendlyFire;

    /// <summary>It is drawn faded while it cannot hurt the player.</summary>
    public bool GhostFriendly => record.GhostFriendly;

    public bool BlinkBeforeDisperse => record.BlinkBeforeDisperse;

    /// <summary>The name of the weapon's template.</summary>
    public string PowerupTemplate => record.PowerupTemplate ?? "";

    /// <summary>The name of the small model that shows a use which is held.</summary>
    public string PendingPowerupTemplate => record.PendingPowerupTemplate ?? "";

    public Rarities Rarity => record.Rarity;

    public GlimletCategory Category => record.GlimletCategory;

    /// <summary>It comes as a card that can be drawn and upgraded.</summary>
    public bool IsGacha => Rarity is Rarities.Common or Rarities.Rare or Rarities.SuperRare or Rarities.Mythical;

    /// <summary>The values of each card level, from 0.</summary>
    public IReadOnlyList<GlimletUpgradeDataDefinition> GlimletUpgradeDataDefinitions { get; } =
        [.. record.UpgradeData?.Select(upgrade => new GlimletUpgradeDataDefinition(upgrade ?? new())) ?? []];

    /// <summary>How long its objects or effects last, in whole seconds where the data counts in seconds.</summary>
    public int DurationMs { get; } = record.GlimletCategory switch
    {
        GlimletCategory.Shield => (int)BaseValue(GlimletBaseValueType.ShieldDurationInSecs) * 1000,
        GlimletCategory.ScreenEffect => (int)BaseValue(GlimletBaseValueType.DurationObscureScreen) * 1000,
        GlimletCategory.Boost => (int)BaseValue(GlimletBaseValueType.BoostDurationInSecs) * 1000,
        GlimletCategory.Projectile => (int)BaseValue(GlimletBaseValueType.ProjectileLifetimeDurationInMS),
        GlimletCategory.Placeable => (int)BaseValue(GlimletBaseValueType.PlaceableLifetimeDurationInMS),
        _ => throw new ArgumentOutOfRangeException(nameof(record), $"{record.Glimlet.GetString()} has no category"),
    };

    /// <summary>The power-ups that a condition picks, in the order of the data.</summary>
    public static IReadOnlyList<GlimletDefinition> GetAll(Func<GlimletDefinition, bool> condition) => [.. GetAll().Where(condition)];

    private static float BaseValue(GlimletBaseValueType type) =>
        GlimletBaseValueDefinition.Get(type)?.FloatValue ?? throw new InvalidDataException($"The definitions lack the power-up value {type.GetString()}");
}
