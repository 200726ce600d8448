namespace Corvane.Platform.Metrics;

/// <summary>Names that this device has for receivers, one for each environment. They stay until somebody clears them.</summary>
public static class AnalyticsIdentifiersPreferences
{
    private const string LocalSavedAnalyticsIdentifier = "quillon_analytics_identifier", ProductionEnvironment = "production";

    /// <summary>Empty if there is none.</summary>
    public static string GetLocalAnalyticsId(string environment) => Preferences.GetString(GetAnalyticsIdentifier(environment));

    public static void OverrideStoredLocalSavedAnalyticsId(string accountId, string environment)
    {
        Preferences.SetString(GetAnalyticsIdentifier(environment), accountId);
        Preferences.Save();
    }

    public static void ClearAnalyticsId(string environment)
    {
        Preferences.DeleteKey(GetAnalyticsIdentifier(environment));
        Preferences.Save();
    }

    private static string GetAnalyticsIdentifier(string environment) =>
        environment == ProductionEnvironment ? LocalSavedAnalyticsIdentifier : $"{LocalSavedAnalyticsIdentifier}_{environment}";
}
