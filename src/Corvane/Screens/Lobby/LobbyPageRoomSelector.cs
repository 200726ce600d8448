using Quillon.Objects;
using RaceServerAPI;

namespace Corvane.Screens.Lobby;

/// <summary>For developers: the lobbies of the race server that others have opened.</summary>
public sealed class LobbyPageRoomSelector : Component
{
    private readonly Transform m_roomSelectionButtonContainer = null!;
    private readonly string m_roomViewTemplate = "race_lobby_row";
    private readonly SceneObject m_noRoomsDisplay = null!;

    public void PopulateFilteredList(LobbyInfo?[] rooms)
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_roomViewTemplate)!;
        foreach (LobbyInfo? room in rooms)
        {
            Instantiate(template, m_roomSelectionButtonContainer).GetComponent<RoomSelectionView>()!.SetUp(room!);
        }
        m_noRoomsDisplay.SetActive(rooms.Length == 0);
    }

    public void CleanUp() => m_roomSelectionButtonContainer.SceneObject.RemoveAllChildren();

    protected override void OnEnable() => m_noRoomsDisplay.SetActive(true);

    protected override void OnDisable() => CleanUp();
}
