namespace Corvane.Platform;

/// <summary>What the program keeps about itself between two starts, apart from any player.</summary>
public static class AppState
{
    /// <summary>Without an account.</summary>
    public const long InvalidAccountId = 0;

    public static long AccountID { get; private set; }

    public static string? AccountIDString { get; private set; }

    /// <summary>The version whose news the player has seen.</summary>
    public static string? LastNewContentVersion { get; private set; }

    /// <summary>Whether the player was asked to agree that data are collected, and has agreed.</summary>
    public static bool ConsentSet { get; private set; }

    public static bool ConsentGiven { get; private set; }

    /// <summary>The first race of the tutorial is done.</summary>
    public static bool FirstBootFTUECompleted { get; private set; }

    public static bool IsAccountIDValid => AccountID != InvalidAccountId;

    /// <summary>Joins the save of this device.</summary>
    public static void Initialise() => QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    public static void Shutdown() => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    public static void SetConsent(bool consent) => SaveConsent(isSet: true, consent);

    public static void UnsetConsent() => SaveConsent(isSet: false, consent: false);

    public static void SetFirstBootFTUECompleted()
    {
        if (!FirstBootFTUECompleted)
        {
            FirstBootFTUECompleted = true;
            QXPropertyStore.SaveImmediate();
        }
    }

    private static void SaveConsent(bool isSet, bool consent)
    {
        (ConsentSet, ConsentGiven) = (isSet, consent);
        QXPropertyStore.SaveImmediate();
    }

    private static void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        AccountID = properties.AsLong("AppStateAccountID");
        AccountIDString = properties.GetProperty("AppStateAccountIDString")?.Value;
        LastNewContentVersion = properties.GetProperty("AppStateNewContentLastSeenVersion")?.Value;
        ConsentGiven = properties.AsBool("ConsentGiven");
        ConsentSet = properties.AsBool("ConsentSet");
        FirstBootFTUECompleted = properties.AsBool("FirstBootFTUECompleted");
    }

    private static void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty("AppStateAccountID", AccountID);
        properties.AddProperty("AppStateAccountIDString", AccountIDString);
        properties.AddProperty("AppStateNewContentLastSeenVersion", LastNewContentVersion);
        properties.AddProperty("ConsentGiven", ConsentGiven);
        properties.AddProperty("ConsentSet", ConsentSet);
        properties.AddProperty("FirstBootFTUECompleted", FirstBootFTUECompleted);
    }
}
