using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Knows which services around the game the law and the player allow. Whoever sends or shows something asks each time, so that a consent that is taken back
/// counts at once.
/// </summary>
/// <param name="isAccessGranted">The player has agreed to the terms: before that nothing around the game is used.</param>
/// <param name="isRestricted">The player is too young to decide alone.</param>
public sealed class ExternalServicesManager(Func<bool> isAccessGranted, Func<bool> isRestricted) : ISystem
{
    private readonly HashSet<ExternalService> m_allowedInRestrictedMode =
        [.. (DataManager.GameDefinitions?.ExternalServices ?? []).OfType<ClientDataApi.ExternalServiceDefinition>().Where(one => one.AllowedInRestrictedMode).Select(one => one.Service)];

    /// <summary>Whether a service may be used now. Nothing may before the game's services stand.</summary>
    public static bool Allows(ExternalService service) => ProcessManager.GetSystemSafe<ExternalServicesManager>() is { } manager && !manager.IsExternalServiceRestricted(service);

    public bool IsExternalServiceRestricted(ExternalService service) =>
        !isAccessGranted() || (isRestricted() && !m_allowedInRestrictedMode.Contains(service));
}
