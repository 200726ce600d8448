namespace Engine;

/// <summary>A step between a quick picture and a fine one.</summary>
/// <param name="Name">What settings call it.</param>
/// <param name="DetailDistance">Up to where things keep their details, as a share of how far they could.</param>
public sealed record QualityPreset(string Name, float DetailDistance);
