using Corvane.Ui.Framework;

namespace Corvane.Screens.Lobby;

/// <summary>Has the page where friends meet begin with the code of a room.</summary>
public sealed class RoomCodeParameters : GuiPageParameters;
