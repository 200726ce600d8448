using Tarvo.Enums;
using Record = ClientDataApi.GlimletDefinition;

namespace Corvane.Data;

/// <summary>A power-up: how it is used, whom it harms, and what its levels bring.</summary>
public sealed class GlimletDefinition(Record record) : DataDefinition<Glimlet, GlimletDefinition>
{
    public Glimlet GlimletID => record.Glimlet;

    /// <summary>Whether several uses go off one by one.</summary>
    public bool DeploySequential => record.DeploySequential;

    /// <summary>Seconds that a hit lasts, before all modifiers.</summary>
    public float DamageDuration => record.DamageDuration;

    /// <summary>The speed of a racer that was hit.</summary>
    public float DamageSpeedOverride => record.DamageSpeedOverride;

    public bool AllowFriendlyFire => record.AllowFriendlyFire;

    /// <summary>Drawn faded when it cannot hurt the player.</summary>
    public bool GhostFriendly => record.GhostFriendly;

    public bool BlinkBeforeDisperse => record.BlinkBeforeDisperse;

    /// <summary>The weapon's template.</summary>
    public string PowerupTemplate => record.PowerupTemplate ?? "";

    public GlimletCategory Category => record.GlimletCategory;

    /// <summary>One entry for each level, from 0.</summary>
    public IReadOnlyList<ClientDataApi.GlimletUpgrades> GlimletUpgradeDataDefinitions { get; } = [.. record.UpgradeData?.OfType<ClientDataApi.GlimletUpgrades>() ?? []];
}
