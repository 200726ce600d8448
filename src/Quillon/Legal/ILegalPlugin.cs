namespace Quillon;

/// <summary>The game's side of the legal flow: it asks the player, and hears what came of it.</summary>
public interface ILegalPlugin
{
    /// <summary>Finds out how old the player is.</summary>
    void RequestPlayerAge(Action<int> callback);

    /// <summary>Asks the player to agree. Without a way to refuse, only agreeing leads on.</summary>
    void RequestConsent(bool underAge, Action onAccept, Action? onReject);

    /// <summary>What is known of the player's consent has changed.</summary>
    void OnDataChange(LegalModule.RequestAccessData data);

    void OnAccessGranted(bool restrictedMode);

    /// <param name="dueToOptOut">The player said no, rather than that the age has changed.</param>
    void OnAccessRevoked(bool dueToOptOut);

    /// <summary>The address of the list of the legal documents.</summary>
    string GetLegalDocumentsFileURL();
}
