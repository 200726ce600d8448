using System.Reflection;
using ClientDataApi;

namespace ContentBuilder.Records;

/// <summary>
/// In a race a driver's <c>BoostedData</c> takes the place of its own handling. It is written as the gain alone, so that one line serves all
/// drivers and stays right when one of them is tuned.
/// </summary>
internal static class SynergyGains
{
    private static readonly PropertyInfo[] s_handling = Array.FindAll(typeof(CharacterUpgradeData).GetProperties(), property => property.PropertyType == typeof(float));

    /// <summary>Makes a whole handling of each gain.</summary>
    public static void AddOwnHandling(CharacterDefinition driver)
    {
        foreach (CharacterUpgrades? upgrade in driver.UpgradeData ?? [])
        {
            if (upgrade is { BoostedData: { } boosted, Data: [{ } own, ..] })
            {
                Array.ForEach(s_handling, value => value.SetValue(boosted, (float)value.GetValue(boosted)! + (float)value.GetValue(own)!));
            }
        }
    }
}
