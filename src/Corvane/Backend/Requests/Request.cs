using Tarvo.Enums;

namespace Corvane.Backend.Requests;

/// <summary>A question to a server.</summary>
/// <param name="Uri">Where it goes.</param>
/// <param name="Body">What is sent; null only asks.</param>
/// <param name="AccessToken">Proves who asks; null where that does not matter.</param>
/// <param name="Timeout">The seconds after which nobody waits any longer.</param>
/// <param name="Endpoint">What is asked of the state server; 0 for other servers.</param>
public sealed record Request(Uri Uri, byte[]? Body = null, string? AccessToken = null, float Timeout = Request.DefaultTimeout, Endpoints Endpoint = 0)
{
    public const float DefaultTimeout = 30;

    public const string Binary = "application/octet-stream";
    public const string Json = "application/json";

    /// <summary>The form of what is sent.</summary>
    public string ContentType { get; init; } = Binary;

    /// <summary>The form of what is expected; null for the same.</summary>
    public string? AnswerType { get; init; }

    /// <summary>Names the question without the secret that it carries.</summary>
    public override string ToString() => Uri.ToString();
}
