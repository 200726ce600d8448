using System.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>The trees for drivers of a profile.</summary>
public sealed record AITreeConfiguration(CharacterProfile Profile, AITreeTierWithDefault AITreeTierWithDefault);
