namespace Corvane.Platform;

/// <summary>What this build tells servers about itself, so that they can refuse one that they do not understand.</summary>
public static class MasterManifest
{
    public const string VersionNumber = "2.13.1";
    public const string BuildCode = "1426075100";

    /// <summary>The hashes of the message sets that this build speaks.</summary>
    public static class ApiHashes
    {
        public const string ClientDataApi = "424248841";
        public const string RaceserverApi = "1366331863";
        public const string StateServerApi = "-46999653";
    }
}
