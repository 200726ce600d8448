using Corvane.Data;
using Corvane.Data.PowerUps;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The player's power-up cards, and what all power-ups have in common.</summary>
public sealed partial class GlimletManager : ComponentSingleton<GlimletManager>
{
    /// <summary>A value that all power-ups share; 0, with an error, when the definitions lack it.</summary>
    public static float QueryBaseParameterFloat(GlimletBaseValueType parameter) => Query(parameter, "float")?.FloatValue ?? 0;

    public static bool QueryBaseParameterBool(GlimletBaseValueType parameter) => Query(parameter, "bool")?.BoolValue ?? false;

    /// <summary>The weapon of a power-up, to be copied; null for one that has none.</summary>
    public static SceneObject? GetPowerupTemplateFor(Glimlet powerup) => GlimletDefinition.Get(powerup)?.PowerupTemplate.Asset<SceneObject>();

    /// <summary>The small model that shows a use which is held; null for one that has none.</summary>
    public static SceneObject? GetPendingPowerupTemplateFor(Glimlet powerup) => GlimletDefinition.Get(powerup)?.PendingPowerupTemplate.Asset<SceneObject>();

    private static GlimletBaseValueDefinition? Query(GlimletBaseValueType parameter, string kind)
    {
        if (GlimletBaseValueDefinition.Count == 0)
        {
            return null;
        }
        GlimletBaseValueDefinition? value = GlimletBaseValueDefinition.Get(parameter);
        if (value is null)
        {
            QXOutput.LogError($"Unable to find {kind} powerup parameters for type - {parameter.GetString()}");
        }
        return value;
    }
}
