using RaceServerAPI;

namespace Corvane.Screens.Lobby;

/// <summary>The row of a lobby that somebody else has opened. Whoever presses it joins.</summary>
public sealed class RoomSelectionView : Component
{
    private string m_roomId = "";

    public Bindable<string> Title { get; } = new("");

    public void SetUp(LobbyInfo room)
    {
        m_roomId = room.LobbyId ?? "";
        Title.Value = $"{room.Host}: {room.Track}";
    }

    public void SelectRoom() => QXEventDispatch.GenerateEvent(EventNames.OnLobbyChosen, m_roomId);
}
