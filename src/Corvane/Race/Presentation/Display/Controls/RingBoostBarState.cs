using System.Globalization;
using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>What the bar of rings tells at the moment.</summary>
public enum RingBoostBarState { Default, LosingRings, MaxBoost }
