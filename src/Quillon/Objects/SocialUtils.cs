namespace Quillon.Objects;

/// <summary>Asks the platform's social service who somebody is. A desktop has none, so nobody is known.</summary>
public static class SocialUtils
{
    public static void GetUserProfiles(string[] userIDs, Action<SocialProfile[]> callback) => callback([]);

    public static void GetUserProfile(string userID, Action<SocialProfile?> callback) => GetUserProfiles([userID], profiles => callback(profiles.FirstOrDefault()));

    public static void GetUsernames(string[] userIDs, Action<string[]> callback) => GetUserProfiles(userIDs, profiles => callback(Array.ConvertAll(profiles, profile => profile.UserName)));

    public static void GetUsername(string userID, Action<string?> callback) => GetUserProfile(userID, profile => callback(profile?.UserName));
}
