using System.Net;
using System.Net.Http.Headers;

namespace Corvane.Backend.Requests;

/// <summary>Sends requests over the network.</summary>
public sealed partial class HTTPRequestBehaviour : RequestBehaviour
{
    private const HttpStatusCode LoginTimeOut = (HttpStatusCode)440;

    private static readonly HttpClient s_client = new(new SocketsHttpHandler { AllowAutoRedirect = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) }) { Timeout = Timeout.InfiniteTimeSpan };

    private static int s_underway;

    /// <summary>How many requests wait for their answer.</summary>
    public static int Underway => Volatile.Read(ref s_underway);

    public override void Send(Request request, BinaryResponseCallback callback)
    {
        Interlocked.Increment(ref s_underway);
        Task.Run(async () =>
        {
            (Status status, byte[]? data) = await Exchange(request).ConfigureAwait(false);
            Dispatcher.AddTask(() => callback(status, data));
            Interlocked.Decrement(ref s_underway);
        });
    }

    /// <summary>What came of a request, whatever happens to it.</summary>
    private static async Task<(Status Status, byte[]? Data)> Exchange(Request request)
    {
        var body = new TrackedContent(request.Body ?? [], request.ContentType);
        try
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(request.Timeout));
            using HttpRequestMessage message = Write(request, body);
            using HttpResponseMessage answer = await s_client.SendAsync(message, patience.Token).ConfigureAwait(false);
            byte[] data = await answer.Content.ReadAsByteArrayAsync(patience.Token).ConfigureAwait(false);
            // An answer that says nothing but yes is empty.
            return answer.StatusCode == HttpStatusCode.OK ? (Status.Success, data) : (DecodeStatus(answer.StatusCode), data.Length > 0 ? data : null);
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or IOException or InvalidOperationException or FormatException or NotSupportedException)
        {
            Log.Warning($"{request} was not answered: {failure.Message}");
            return (body.IsSent ? Status.Timeout : Status.ConnectionFailure, null);
        }
    }

    private static HttpRequestMessage Write(Request request, TrackedContent body)
    {
        var message = new HttpRequestMessage(request.Body is null ? HttpMethod.Get : HttpMethod.Post, request.Uri) { Content = request.Body is null ? null : body };
        message.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue(request.AnswerType ?? request.ContentType));
        message.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue("*/*"));
        if (request.AccessToken is { Length: > 0 } token)
        {
            message.Headers.TryAddWithoutValidation("Authorization", token);
        }
        return message;
    }

    private static Status DecodeStatus(HttpStatusCode code) => code switch
    {
        HttpStatusCode.Unauthorized => Status.Unauthorized,
        HttpStatusCode.Forbidden => Status.Forbidden,
        HttpStatusCode.NotFound => Status.NotFound,
        HttpStatusCode.InternalServerError => Status.ServerError,
        LoginTimeOut => Status.LoginTimeOut,
        _ => Status.UnknownError,
    };

    /// <summary>A body that remembers whether it left this device: the server may then have acted on it.</summary>
    private sealed class TrackedContent : ByteArrayContent
    {
        public TrackedContent(byte[] content, string contentType) : base(content) => Headers.ContentType = new MediaTypeHeaderValue(contentType);

        public bool IsSent { get; private set; }

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellationToken)
        {
            await base.SerializeToStreamAsync(stream, context, cancellationToken).ConfigureAwait(false);
            IsSent = true;
        }
    }
}
