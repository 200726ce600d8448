namespace Corvane.Platform;

/// <summary>The platform's own question for a rating of the game. A desktop has none.</summary>
public static class AppRating
{
    /// <summary>Comes when the game would like to be rated.</summary>
    public static event Action? Requested;

    public static void RequestReview() => Requested?.Invoke();
}
