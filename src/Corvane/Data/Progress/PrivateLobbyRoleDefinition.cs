using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>What a member of a private race room may do.</summary>
public sealed class PrivateLobbyRoleDefinition(ClientDataApi.PrivateLobbyRoleDefinition record) : DataDefinition<PrivateLobbyRole, PrivateLobbyRoleDefinition>
{
    public PrivateLobbyRole Role => record.PrivateLobbyRole;

    public IReadOnlyList<PrivateLobbyPermission> Permissions => record.PrivateLobbyPermission ?? [];

    public bool HasPermission(PrivateLobbyPermission permission) => Permissions.Contains(permission);
}
