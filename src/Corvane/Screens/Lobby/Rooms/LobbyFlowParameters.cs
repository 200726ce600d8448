using Corvane.Ui.Framework;

namespace Corvane.Screens.Lobby;

/// <summary>Has the page that sets up races show the room that the player is in. Without them it sets up a practice race.</summary>
public sealed class LobbyFlowParameters : GuiPageParameters;
