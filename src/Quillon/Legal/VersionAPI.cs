namespace Quillon;

/// <summary>The versions of the legal documents (L) and of the rules of all countries (C), as the legal files write them.</summary>
public sealed record VersionAPI(int L, int C);
