using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Something that a power-up does better from level to level.</summary>
/// <param name="Icon">The name of its sign.</param>
/// <param name="Label">The id of its name.</param>
/// <param name="Unit">The id of the text that holds the number.</param>
/// <param name="Value">How much it is now.</param>
/// <param name="Gain">What the next level adds; 0 at the highest one.</param>
public sealed record GlimletFigure(string Icon, string Label, string Unit, float Value, float Gain)
{
    private const int Most = 4;
    private const string Metres = "NUMBER_METRES", Seconds = "NUMBER_SECONDS", Percent = "NUMBER_PERCENT";

    private static readonly Kind[] s_kinds =
    [
        new("icon_target", "LABEL_GLIMLET_REACH", Metres, data => data.Range),
        new("icon_power", "LABEL_GLIMLET_FORCE", Percent, data => data.DamageModifier, IsFactor: true),
        new("icon_speed", "LABEL_GLIMLET_SPEED", Percent, data => data.VelocityModifier, IsFactor: true),
        new("icon_clock", "LABEL_GLIMLET_DURATION", Percent, data => data.DurationModifier, IsFactor: true),
        new("icon_power_ups", "LABEL_GLIMLET_DOUBLE", Percent, data => data.ChanceDouble),
        new("icon_star", "LABEL_GLIMLET_TRIPLE", Percent, data => data.ChanceTriple),
    ];

    /// <summary>What the value of a power-up's own stands for; races read it in these ways.</summary>
    private static readonly Dictionary<Glimlet, Kind> s_ownKinds = new()
    {
        [Glimlet.ProjectileQuake] = new("icon_power", "LABEL_GLIMLET_SLABS", Percent, data => data.LevelModifier, IsFactor: true),
        [Glimlet.ProjectileTrail] = new("icon_clock", "LABEL_GLIMLET_TRAIL", Seconds, data => data.LevelModifier),
    };

    /// <summary>What grows with the power-up's levels, as it is at one of them.</summary>
    public static IReadOnlyList<GlimletFigure> Of(GlimletDefinition definition, int level)
    {
        IReadOnlyList<GlimletUpgradeDataDefinition> levels = definition.GlimletUpgradeDataDefinitions;
        if (levels.Count == 0)
        {
            return [];
        }
        GlimletUpgradeDataDefinition now = levels[Math.Clamp(level, 0, levels.Count - 1)], next = levels[Math.Clamp(level + 1, 0, levels.Count - 1)];
        IEnumerable<Kind> kinds = s_ownKinds.TryGetValue(definition.GlimletID, out Kind? own) ? s_kinds.Prepend(own) : s_kinds;
        GlimletFigure[] growing = [.. from kind in kinds
                                      where kind.Read(levels[0]) != kind.Read(levels[^1])
                                      let scale = kind.Unit != Percent ? 1 : kind.IsFactor ? 100 / kind.Read(levels[0]) : 100
                                      select new GlimletFigure(kind.Icon, kind.Label, kind.Unit, kind.Read(now) * scale, (kind.Read(next) - kind.Read(now)) * scale)];
        return growing.Length <= Most ? growing : [.. growing[..(Most - 2)], .. growing[^2..]];
    }

    /// <param name="Icon">As above, and the next two.</param>
    /// <param name="Label"/>
    /// <param name="Unit"/>
    /// <param name="Read">Finds the value in what is known of a level.</param>
    /// <param name="IsFactor">Whether the value only counts beside that of the lowest level.</param>
    private sealed record Kind(string Icon, string Label, string Unit, Func<GlimletUpgradeDataDefinition, float> Read, bool IsFactor = false);
}
