namespace Corvane.Platform;

/// <summary>Parts of the game that a build has or has not.</summary>
public sealed class FeatureConfiguration : DataAsset
{
    private const string CurrentConfigAsset = "CurrentFeatureConfiguration";

    private readonly BuildFeature[] m_buildFeatures = [];

    public enum BuildFeature
    {
        ASSETBUNDLES = 0,
        USE_DEV_LOBBY = 1,
        USE_MATCHMAKING = 2,
        AUTOPLAY = 3,
        NETWORKLITE = 4,
        PLAYER_AI = 5,
        PLAYTEST = 6,
        OFFLINE_MODE = 7,
        FORCE_OFFLINE_MODE = 8,
        QXNOTIFICATIONS_APNS = 9,
        QXPROPERTYSTORE_PLAYERPREFS = 10,
        QXNOTIFICATIONS_FIREBASE = 11,
        USE_ON_DEMAND_RESOURCES = 12,
        QXNOTIFICATIONS_DISABLED = 13,
        USE_TVOS_REMOTE_OVERRIDE = 14,
        INAPP_PURCHASES = 15,
        DISABLE_NATIVE_CRASH_REPORTS = 16,
        INVARIANT_STRING_CRC = 17,
        PLAYER_RENAME = 18,
        PLAYER_PUSH_TOKEN = 19,
        QXACHIEVEMENTS = 20,
        USE_NATIVE_MAC_CONTROLLER_NAMES = 21,
        USE_MENU_REWORK = 22,
        USE_AUTO_ROTATE_ORIENTATION = 23,
        SELECTABLE_UI = 24,
        SINGLE_HIGHLIGHT_OBJECT = 25,
        TEMPLATE_STAGE_SCENE_FIX = 26,
        USE_CURSOR = 27,
        FORCE_AUTO_NAV = 28,
        USE_AUTHENTICATION = 29,
        QXPROPERTYSTORE_PLAYERSTATE = 30,
        USING_QXINPUT = 31,
        TVOS_PATCH_2021320 = 34,
    }

    /// <summary>The features that this build has.</summary>
    public IReadOnlyList<BuildFeature> BuildFeatures => m_buildFeatures;

    /// <summary>The features of this build, or null when it does not say.</summary>
    public static FeatureConfiguration? GetFeatureConfigurationAsset() => Resources.Find<FeatureConfiguration>(CurrentConfigAsset);
}
