using Corvane.Backend.Requests;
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
    public static void Post(Endpoints endpoint, EncodableMessage request, UpdateTypes type, Action<PlayerStateUpdate?> answered, RESTPrediction.PredicitionData? prediction = null) =>
        RESTQueue.PostWithAuthorization(endpoint, request, RESTDispatch.CreateBinaryResponseHandler(type, (_, update, _) =>
        {
            if (update is not null)
            {
                SpendingReport.TellCost(update);
            }
            answered(update);
        }), prediction);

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
}
