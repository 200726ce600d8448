using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>The server says that a racer is through.</summary>
public sealed class PlayerFinishedActionMessage(int playerIndex) : ActionMessage(ActionType.PlayerFinished, "", playerIndex, canSend: false);
