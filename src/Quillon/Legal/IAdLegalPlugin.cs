namespace Quillon;

/// <summary>The side of a game that shows adverts: it asks the player what they may go by.</summary>
public interface IAdLegalPlugin
{
    /// <summary>Asks whether adverts may go by what the player does.</summary>
    void RequestAdImprovementConsent(Action callbackAccept, Action callbackReject);

    /// <summary>Asks once more, or has somebody older agree.</summary>
    void RequestAdImprovementConfirmation(Action callbackAccept, Action callbackCancel);

    /// <summary>Has the player choose between the kinds of adverts.</summary>
    void RequestAdType(Action<AdType> callbackAccept, Action callbackCancel);

    /// <summary>The player has chosen another kind than before.</summary>
    void OnAdTypeSelectionChanged(AdType type);
}
