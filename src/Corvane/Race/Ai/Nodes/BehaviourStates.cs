using System.Text;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>How a node's step ended.</summary>
public enum BehaviourStates { None, Running, Success, Failure, Error }
