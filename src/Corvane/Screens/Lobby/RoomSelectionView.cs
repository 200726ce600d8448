using RaceServerAPI;

namespace Corvane.Screens.Lobby;

/// <summary>The row of a lobby that somebody else has opened. Whoever presses it joins.</summary>
public sealed class RoomSelectionView : Component
{
    private Action<string> m_select = null!;
    private string m_roomId = "";

    public Bindable<string> Title { get; } = new("");

    public void SetUp(LobbyInfo room, Action<string> select)
    {
        (m_roomId, m_select) = (room.LobbyId ?? "", select);
        Title.Value = $"{room.Host}: {room.Track}";
    }

    public void SelectRoom() => m_select(m_roomId);
}
