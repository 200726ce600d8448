using Record = ClientDataApi.GlimletUpgrades;

namespace Corvane.Data.Cards;

/// <summary>A power-up at one card level. The modifiers are factors.</summary>
public sealed class GlimletUpgradeDataDefinition(Record record)
{
    public float DisplayedStat1Value => record.DisplayedStat1;

    public float DisplayedStat2Value => record.DisplayedStat2;

    public float DisplayedStat3Value => record.DisplayedStat3;

    public float DisplayedStat4Value => record.DisplayedStat4;

    public float ChargeTime => record.ChargeTime;

    public float DurationModifier => record.DurationModifier;

    public float VelocityModifier => record.VelocityModifier;

    public float SplineInfluence => record.SplineInfluence;

    public float DamageModifier => record.DamageModifier;

    /// <summary>The chance, from 0 to 1, that a box gives two charges.</summary>
    public float ChanceDouble => record.ChanceDouble;

    public float ChanceTriple => record.ChanceTriple;

    public float Range => record.Range;

    public float Angle => record.Angle;

    public float RadiusModifier => record.RadiusModifier;

    public float LevelModifier => record.LevelModifier;
}
