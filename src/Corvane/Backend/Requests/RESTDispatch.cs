using ClientDataApi;
using Corvane.Backend.Player;
using Corvane.Data;
using StateServerApi;
using Tarvo.Enums;
using static Corvane.Backend.Requests.RequestBehaviour;

namespace Corvane.Backend.Requests;

/// <summary>
/// Reads the answers of the state server, and hands each part of them to whoever it concerns: errors first, then changes of the player's state and news,
/// and last the answer itself to whoever asked. A part that cannot be read changes nothing and keeps none of the others back.
/// </summary>
public static class RESTDispatch
{
    private static readonly HashSet<string> s_damagedParts = [];

    /// <summary>Comes when a request failed, with what the server said about it, if anything.</summary>
    public static event Action<Status, QXError?>? OnError;

    /// <summary>Comes when the server answered as it should.</summary>
    public static event Action? OnAnswered;

    /// <summary>Comes with each answer before anything in it has had its effect.</summary>
    public static event Action<Result>? OnResultFirst;

    public static event Action<LinkAccountResult>? OnLinkAccountResult;

    public static event Action<LinkCodeResult>? OnLinkCodeResult;

    public static event Action<IReadOnlyList<PlayerStateUpdate>>? OnStateUpdates;

    public static event Action<GetEventDataResult>? OnGetEventDataResult;

    /// <summary>Comes with the schedules as they were sent and the number by which the server knows them, once the <see cref="DataManager"/> holds them.</summary>
    public static event Action<byte[], int>? OnUpdatedEventSchedules;

    /// <summary>Comes with new schedules, which the <see cref="DataManager"/> holds.</summary>
    public static event Action<SeasonSchedules>? OnSeasonSchedules;

    public static event Action<NotificationSettingsResult>? OnNotificationSettingsResult;

    /// <summary>Comes with each answer after everything in it has had its effect.</summary>
    public static event Action<Result>? OnResultLast;

    /// <summary>What became of a request that changes the player's state.</summary>
    public enum ErrorState
    {
        None = 0,

        /// <summary>There was no answer that could be read.</summary>
        ErrorOccured = 1,

        /// <summary>Nothing was changed.</summary>
        NoMatchingUpdates = 2,

        /// <summary>The server refused it.</summary>
        ServerError = 3,
    }

    /// <summary>When whoever asked gets the answer.</summary>
    public enum CallbackPriority
    {
        /// <summary>Before anything in it has had its effect.</summary>
        First = 0,

        /// <summary>After everything has.</summary>
        Last = 1,
    }

    /// <summary>A handler for requests whose answer nobody waits for.</summary>
    public static void BinaryResponseHandler(Status status, byte[]? responseData) => CreateBinaryResponseHandler((_, _) => { })(status, responseData);

    /// <summary>A handler that gives the whole answer to a callback; null when there was none that could be read.</summary>
    public static BinaryResponseCallback CreateBinaryResponseHandler(Action<Status, Result?> callback, CallbackPriority callbackPriority = CallbackPriority.Last) => (status, data) =>
    {
        Result? result = Read(status, data);
        if (RESTQueue.ResendsLast)
        {
            return;
        }
        if (callbackPriority == CallbackPriority.First)
        {
            callback(status, result);
        }
        if (result is not null)
        {
            BinaryResponseHandlerInternal(result);
        }
        if (callbackPriority == CallbackPriority.Last)
        {
            callback(status, result);
        }
    };

    /// <summary>
    /// A handler for requests that change the player's state: gives the latest change of the expected type, which has had its effect by then. Older ones of the
    /// same type may come with it, when the server never heard that they had arrived: they belong to requests that were answered.
    /// </summary>
    public static BinaryResponseCallback CreateBinaryResponseHandler(UpdateTypes updateType, Action<UpdateTypes, PlayerStateUpdate?, ErrorState> callback) =>
        CreateBinaryResponseHandler(updateType, (type, update, state, _) => callback(type, update, state));

    /// <summary>The same with what the server said when it refused.</summary>
    public static BinaryResponseCallback CreateBinaryResponseHandler(UpdateTypes updateType, Action<UpdateTypes, PlayerStateUpdate?, ErrorState, QXError?> callback) => (status, data) =>
    {
        PlayerStateUpdate? latest = null;
        LocalPlayerState? playerState = PlayerStateManager.Instance.OrNull()?.LocalPlayerState;
        playerState?.RegisterInterestUpdate(updateType, Take);
        try
        {
            CreateBinaryResponseHandler((_, result) =>
            {
                ErrorState state = result is null ? ErrorState.ErrorOccured
                    : result.Error is not null ? ErrorState.ServerError
                    : latest is null ? ErrorState.NoMatchingUpdates
                    : ErrorState.None;
                callback(updateType, state == ErrorState.None ? latest : null, state, result?.Error);
            })(status, data);
        }
        finally
        {
            playerState?.DeregisterInterestUpdate(updateType, Take);        // also when the request is sent again, and this answer reaches nobody
        }

        void Take(UpdateTypes type, PlayerStateUpdate update) => latest = update;
    };

    /// <summary>Reads an answer, and reports what is wrong with it.</summary>
    private static Result? Read(Status status, byte[]? data)
    {
        if (status == Status.Dropped)
        {
            return null;
        }
        if (data is null)
        {
            ReportError(status, null);
            return null;
        }
        try
        {
            var result = Result.decode(data);
            if (result.Error is null && status != Status.Success)
            {
                QXOutput.LogError($"HTTP server returned valid response data, but a bad status code with no error detail: {status}");
                ReportError(status, new QXError { ErrorCode = ErrorCodes.Unknown });
            }
            else if (result.Error is not null)
            {
                ReportError(status, result.Error);
            }
            else
            {
                OnAnswered.CallEach(listener => listener());
            }
            return result;
        }
        catch (IndexOutOfRangeException failure)
        {
            QXOutput.LogError(status == Status.Success
                ? $"HTTP server gave 'Success' code but response data could not be parsed. Decoding exception: {failure.Message}"
                : $"HTTP server returned invalid response data and a bad status code: {status}");
            ReportError(status, new QXError { ErrorCode = ErrorCodes.ResponseDecodingError, Severity = Severity.Fatal });
            return null;
        }
    }

    private static void ReportError(Status status, QXError? error)
    {
        QXOutput.Breadcrumb($"[{RESTClient.AnsweredPath}] {(error is null ? DescribeSilence(status) : $"{status} {error.ErrorCode}")}");
        if (error?.Severity >= Severity.Error && status != Status.LoginTimeOut)
        {
            QXOutput.LogError(ErrorUtility.GetQXErrorString(error));
        }
        OnError.CallEach(listener => listener(status, error));
    }

    /// <summary>What it means when an answer says nothing.</summary>
    private static string DescribeSilence(Status status) => status switch
    {
        Status.Timeout => "HTTP request timed out before server responded.",
        Status.Forbidden => "HTTP request was forbidden",
        Status.LoginTimeOut => "HTTP refused. Access Token invalid",
        Status.Success => "HTTP server gave 'Success' code but response data was empty.",
        _ => $"HTTP server returned bad status code: {status}",
    };

    private static void BinaryResponseHandlerInternal(Result result)
    {
        OnResultFirst.CallEach(listener => listener(result));
        if (result.LinkAccountResult is { } linkedAccount)
        {
            OnLinkAccountResult.CallEach(listener => listener(linkedAccount));
        }
        if (result.LinkCodeResult is { } linkCode)
        {
            OnLinkCodeResult.CallEach(listener => listener(linkCode));
        }
        if (result.StateUpdates?.OfType<PlayerStateUpdate>().ToArray() is { Length: > 0 } updates)
        {
            OnStateUpdates.CallEach(listener => listener(updates));
        }
        if (result.GetEventDataResult is { } eventData)
        {
            OnGetEventDataResult.CallEach(listener => listener(eventData));
        }
        if (result.EventSchedules is { } events)
        {
            TakePart("schedules of events", () =>
            {
                DataManager.UpdateEventSchedules(events, result.EventSchedulesCRC);
                OnUpdatedEventSchedules.CallEach(listener => listener(events, result.EventSchedulesCRC));
            });
        }
        if (result.RedirectionUri is { } address)
        {
            EndpointManager.OnRedirectUriExists(address);
        }
        if (result.SeasonSchedules is { } schedules)
        {
            TakePart("schedules of seasons", () =>
            {
                DataManager.UpdateSeasonSchedules(schedules);
                OnSeasonSchedules.CallEach(listener => listener(DataManager.SeasonSchedules!));
            });
        }
        if (result.NotificationSettingsResult is { } settings)
        {
            OnNotificationSettingsResult.CallEach(listener => listener(settings));
        }
        OnResultLast.CallEach(listener => listener(result));
    }

    /// <summary>The server sends a damaged part again with each answer, until it has a sound one: it is told once.</summary>
    private static void TakePart(string name, Action take)
    {
        try
        {
            take();
            s_damagedParts.Remove(name);
        }
        catch (Exception failure) when (failure is IndexOutOfRangeException or InvalidDataException or ArgumentException)
        {
            if (s_damagedParts.Add(name))
            {
                QXOutput.LogError($"The {name} that came with an answer cannot be read: {failure.Message}");
            }
        }
    }
}
