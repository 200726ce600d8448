namespace Corvane.Backend;

/// <summary>Who the player is to the servers.</summary>
public static class AccountManager
{
    /// <summary>The account that is logged in; 0 for none.</summary>
    public static long AccountId => 0;
}
