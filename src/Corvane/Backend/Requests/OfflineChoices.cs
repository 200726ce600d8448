using System.Text.Json;
using Corvane.Backend.Player;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Requests;

/// <summary>
/// What the player chose while there was no server, as the requests that it has yet to hear. They are part of the save. At the next login they count
/// unless the player was logged in somewhere else since.
/// </summary>
public static class OfflineChoices
{
    private const string Key = "OfflineChoices";

    /// <summary>Requests of which only the latest counts.</summary>
    private static readonly Endpoints[] s_replaced =
    [
        Endpoints.CardsSetCharacterLoadouts, Endpoints.CardsSetGlimletLoadouts, Endpoints.ProfileLoadoutSetProfileLoadout, Endpoints.PlayerSetLegalData,
        Endpoints.PlayerSetAnalyticsConsentData, Endpoints.PlayerSetAnalyticsSessionData,
    ];

    private static List<Choice> s_choices = [];
    private static int s_unanswered;

    /// <summary>The server is hearing of choices, so that what it has told of the player is not the latest.</summary>
    public static bool AreBeingTold => s_unanswered > 0;

    /// <summary>Whether one kind of choice is among those: what the server has told of all others is the latest.</summary>
    public static bool IsBeingTold(Endpoints endpoint) => AreBeingTold && s_choices.Exists(choice => choice.Endpoint == endpoint);

    /// <summary>Joins the save of this device.</summary>
    public static void Initialise()
    {
        (s_choices, s_unanswered) = ([], 0);
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    public static void Shutdown()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    /// <summary>Remembers a choice of the player whose state this is.</summary>
    internal static void Add(Request request, LocalPlayerState player)
    {
        byte[] body = request.Body ?? [];
        s_choices.RemoveAll(other => other.Endpoint == request.Endpoint && (s_replaced.Contains(request.Endpoint) || other.Body.SequenceEqual(body)));
        // A device whose clock is slow has still been chosen on after the last login that it knows of.
        s_choices.Add(new Choice(request.Endpoint, body, player.AccountId, Math.Max(ServerTime.CurrentTimeMS, player.LastLoginTime + 1)));
        QXPropertyStore.SaveDelayed();
    }

    /// <summary>Tells the server, to which the player has just logged in, before anything that waits already. What it does not hear waits for the next login.</summary>
    internal static void Tell(Record player)
    {
        bool isUnused = !new FTUEState(player.Ftue).IsPhaseComplete(FTUEPhase.FirstBoot);    // nobody has played there: the answer to an earlier login may have been lost
        s_choices = [.. from choice in s_choices
                        where (isUnused || choice.Time > player.PreviousLoginTime) && (choice.AccountId == 0 || choice.AccountId == player.AccountId)
                        select choice with { AccountId = player.AccountId, Time = player.LastLoginTime + 1 }];
        foreach (Choice choice in s_choices.AsEnumerable().Reverse())
        {
            s_unanswered++;
            RESTQueue.PostWithAuthorization(choice.Endpoint, choice.Body, RESTDispatch.CreateBinaryResponseHandler((_, result) =>
            {
                s_unanswered = Math.Max(0, s_unanswered - 1);
                if (result is not null && s_choices.Remove(choice))
                {
                    KeepPlayer(choice.AccountId);
                    QXPropertyStore.SaveDelayed();
                }
            }), addToFront: true);
        }
    }

    /// <summary>Once the server knows everything this device keeps that: whose program is killed is not asked again for what is done.</summary>
    private static void KeepPlayer(long account)
    {
        if (s_unanswered == 0 && PlayerStateManager.Instance is { } player && player.LocalPlayerState.AccountId == account)
        {
            PlayerStateFile.Save(player.LocalPlayerState);
        }
    }

    private static void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        try
        {
            s_choices = JsonSerializer.Deserialize<List<Choice>>(properties.AsString(Key, "[]")) ?? [];
        }
        catch (JsonException failure)
        {
            QXOutput.LogError($"What was chosen without a server cannot be read: {failure.Message}");
        }
    }

    private static void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(Key, JsonSerializer.Serialize(s_choices));

    /// <summary>A request, whose it was, and when it was made in Unix milliseconds.</summary>
    private sealed record Choice(Endpoints Endpoint, byte[] Body, long AccountId, long Time);
}
