using System.Collections;
using System.Text;

namespace Corvane.Backend.Requests;

/// <summary>
/// Calls to servers other than the game's own. Each stands alone, without a queue, a login or a second try, and is answered exactly once on the main
/// thread, as bytes, a text, a <see cref="JSONHashtable"/> or a <see cref="JSONArray"/>.
/// </summary>
public sealed partial class HTTPRequestBehaviour
{
    public const float DefaultTimeout = 10;

    private const string PlainText = "application/text";

    private static readonly Dictionary<Type, (string Name, Func<byte[], object?> Read)> s_answerForms = new()
    {
        [typeof(byte[])] = (Request.Binary, data => data),
        [typeof(string)] = ("text/*", Encoding.UTF8.GetString),
        [typeof(JSONHashtable)] = (Request.Json, JSONSerializer.Decode),
        [typeof(JSONArray)] = (Request.Json, JSONSerializer.Decode),
    };

    /// <summary>Asks for something. The callback gets null unless there was such an answer; one in JSON is only good until it returns.</summary>
    public static void Get<T>(Uri uri, Action<Status, T?> callback, string? accessToken = null) where T : class =>
        Call(new Request(uri, null, accessToken, DefaultTimeout), callback);

    /// <summary>Sends something and takes the answer in the same way.</summary>
    /// <param name="uri">Where it goes.</param>
    /// <param name="body">Bytes, a text, a form as pairs of texts, anything that can be listed and goes as JSON, or null.</param>
    /// <param name="callback">Takes the answer.</param>
    /// <param name="accessToken">Proves who asks.</param>
    /// <param name="timeout">The seconds after which nobody waits any longer.</param>
    /// <returns>Whether it was sent. With a body that cannot be sent the callback never comes.</returns>
    public static bool Post<T>(Uri uri, object? body, Action<Status, T?> callback, string? accessToken = null, float timeout = DefaultTimeout) where T : class
    {
        (string form, string? text) = Describe(body);
        byte[]? data = body as byte[] ?? (text is null ? null : Encoding.UTF8.GetBytes(text));
        if (data is not null)
        {
            Call(new Request(uri, data, accessToken, timeout) { ContentType = form }, callback);
        }
        return data is not null;
    }

    private static void Call<T>(Request request, Action<Status, T?> callback) where T : class
    {
        (string form, Func<byte[], object?> read) = s_answerForms[typeof(T)];
        new HTTPRequestBehaviour().Send(request with { AnswerType = form }, (status, data) =>
        {
            object? answer = data is not null && (status == Status.Success || typeof(T) == typeof(byte[])) ? read(data) : null;
            callback(status == Status.Success && answer is not T ? Status.MalformedResponse : status, answer as T);
            (answer as IJsonObject)?.Release();
        });
    }

    /// <summary>The form in which something is sent, and its text; null for what has none.</summary>
    private static (string Form, string? Text) Describe(object? body) => body switch
    {
        null => (PlainText, ""),
        byte[] => (Request.Binary, null),
        string text => (PlainText, text),
        IEnumerable<KeyValuePair<string, string>> pairs => ("application/x-www-form-urlencoded", string.Join('&', pairs.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"))),
        IEnumerable or IJsonObject => (Request.Json, JSONSerializer.Encode(body)),
        _ => ("", null),
    };
}
