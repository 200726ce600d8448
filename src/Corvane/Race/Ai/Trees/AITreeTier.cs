using System.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>The tree for some tiers of players.</summary>
public sealed record AITreeTier(Tiers[] Tiers, AITreeFileWrapper AITreeFileWrapper)
{
    public bool Contains(Tiers tier) => Array.IndexOf(Tiers, tier) >= 0;
}
