using Corvane.Data.Courses;
using Quillon.Objects;

namespace Corvane.Screens.Lobby;

/// <summary>For developers: the courses on which a lobby of the race server can be opened.</summary>
public sealed class LobbyPageTrackSelector : Component
{
    private readonly Transform m_trackVotingButtonContainer = null!;
    private readonly string m_trackVotingEntryTemplate = "track_card";

    /// <summary>Comes with the course that the player picks.</summary>
    public event Action<TrackDefinition>? OnTrackChosen;

    protected override void OnEnable()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_trackVotingEntryTemplate)!;
        foreach (TrackDefinition track in TrackManager.OnOffer)
        {
            Instantiate(template, m_trackVotingButtonContainer).GetComponent<TrackDataView>()!.SetUp(track, (_, chosen) => OnTrackChosen?.Invoke(chosen));
        }
    }

    protected override void OnDisable() => m_trackVotingButtonContainer.SceneObject.RemoveAllChildren();
}
