using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Meta.Economy;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta;

/// <summary>The one way in which services ask the server to change the player's state.</summary>
internal static class PlayerRequest
{
    /// <param name="endpoint">What is asked.</param>
    /// <param name="request">What it takes.</param>
    /// <param name="type">What the server calls the change.</param>
    /// <param name="answered">Comes exactly once, with the change, which has had its effect; with null when there is none.</param>
    /// <param name="prediction">What the change will cost or bring, for those who show it already.</param>
    public static void Post(Endpoints endpoint, EncodableMessage request, UpdateTypes type, Action<PlayerStateUpdate?> answered, RESTPrediction.PredicitionData? prediction = null)
    {
        RESTQueue.PostWithAuthorization(endpoint, request, (status, data) => RESTDispatch.CreateBinaryResponseHandler(type, (_, update, state) =>
        {
            if (state == RESTDispatch.ErrorState.ErrorOccured && status != RequestBehaviour.Status.Dropped)
            {
                FindOut(type, Answer, prediction);
            }
            else
            {
                Answer(update);
            }
        })(status, data), prediction);

        void Answer(PlayerStateUpdate? update)
        {
            if (update is not null)
            {
                SpendingReport.TellCost(update);
            }
            answered(update);
        }
    }

    /// <summary>The same for those who only want to know whether it worked; what follows from it comes after they do.</summary>
    public static void Post(Endpoints endpoint, EncodableMessage request, UpdateTypes type, Action<bool>? callback, Action succeeded, RESTPrediction.PredicitionData? prediction = null) =>
        Post(endpoint, request, type, update =>
        {
            callback?.Invoke(update is not null);
            if (update is not null)
            {
                succeeded();
            }
        }, prediction);

    /// <summary>The answer was lost, but the server may have done what was asked. If so, it tells of the change once more, with the next login or when it is asked.</summary>
    private static void FindOut(UpdateTypes type, Action<PlayerStateUpdate?> answered, RESTPrediction.PredicitionData? prediction)
    {
        if (PlayerStateManager.Instance.OrNull()?.LocalPlayerState is not { } player)
        {
            answered(null);
            return;
        }
        PlayerStateUpdate? change = null;
        player.RegisterInterestUpdate(type, Take);
        RESTQueue.PostWithAuthorization(Endpoints.PlayerGetUpdates, new GetUpdatesRequest { EventSchedulesCRC = DataManager.EventSchedulesCRC }, RESTDispatch.CreateBinaryResponseHandler((_, _) =>
        {
            player.DeregisterInterestUpdate(type, Take);
            answered(change);
        }), prediction, addToFront: true);

        void Take(UpdateTypes _, PlayerStateUpdate update) => change = update;
    }
}
