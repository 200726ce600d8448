using System.Diagnostics.CodeAnalysis;
using ClientDataApi;
using Corvane.Data;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Backend.Requests;

/// <summary>Knows the address of everything that can be asked of the state server. The login builds the table.</summary>
public static class EndpointManager
{
    private static readonly Dictionary<Endpoints, Uri> s_definitions = [];
    private static Uri? s_baseUrl;

    /// <summary>Stands for the server while there is none.</summary>
    internal static Uri OfflineUrl { get; } = new(AppConstants.OfflineUrl);

    /// <summary>Puts the paths of the game's data behind the address of a server.</summary>
    public static void Initialise(string baseUrl)
    {
        s_baseUrl = new Uri(baseUrl);
        s_definitions.Clear();
        foreach (EndpointDefinition endpoint in DataManager.GameDefinitions?.Endpoints?.OfType<EndpointDefinition>() ?? [])
        {
            s_definitions[endpoint.Endpoint] = new Uri(baseUrl + endpoint.Path);
        }
    }

    /// <summary>Whether the server has an endpoint that not all have.</summary>
    public static bool Has(Endpoints endPoint) => !RESTClient.IsOffline && s_definitions.ContainsKey(endPoint);

    /// <summary>The address of an endpoint; a missing one is reported. Without a server there is but one for all.</summary>
    public static bool TryGetEndPoint(Endpoints endPoint, [NotNullWhen(true)] out Uri? endPointUri)
    {
        endPointUri = RESTClient.IsOffline ? OfflineUrl : null;
        if (endPointUri is null && !s_definitions.TryGetValue(endPoint, out endPointUri))
        {
            QXOutput.LogError(s_definitions.Count == 0 ? "Missing endpoints data." : $"Missing endpoint in data: {endPoint.GetString()}");
        }
        return endPointUri is not null;
    }

    /// <summary>The address of something that the state server shows beside its endpoints; null before the login.</summary>
    internal static Uri? AddressOf(string path) => s_baseUrl is null ? null : new Uri(s_baseUrl, path);

    /// <summary>Follows the state server to another address. What is no address of a server, or would show the player's secret on the way, is refused.</summary>
    public static void OnRedirectUriExists(string redirectBaseUrl)
    {
        if (!Uri.TryCreate(redirectBaseUrl, UriKind.Absolute, out Uri? address) || (address.Scheme != Uri.UriSchemeHttps && (address.Scheme != Uri.UriSchemeHttp || s_baseUrl?.Scheme == Uri.UriSchemeHttps)))
        {
            QXOutput.LogError($"The state server wants to move to '{redirectBaseUrl}', which is refused");
        }
        else if (address != s_baseUrl)
        {
            Initialise(redirectBaseUrl.TrimEnd('/'));
        }
    }
}
