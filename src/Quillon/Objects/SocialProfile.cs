namespace Quillon.Objects;

/// <summary>Somebody whom a platform's social service knows.</summary>
public sealed record SocialProfile(string Id, string UserName);
