using Corvane.Race.Net;
using Corvane.Race.Presentation;

namespace Corvane.Screens.Race;

/// <summary>Puts the first racers on their steps as they come in.</summary>
public sealed class FinishPodium : Component
{
    private readonly DriverFace[] m_faces = [];

    /// <summary>What holds each face, and grows when it is there.</summary>
    private readonly RectTransform[] m_places = [];

    protected override void OnEnable() => Array.ForEach(m_places, static place => place.SceneObject.SetActive(false));

    protected override void Update()
    {
        if (SessionManager.CurrentSession is not { } session)
        {
            return;
        }
        for (int place = 0; place < Math.Min(m_places.Length, session.CurrentRunData.PlayerPositions.Count); place++)
        {
            if (!m_places[place].SceneObject.ActiveSelf)
            {
                m_places[place].SceneObject.SetActive(true);
                m_faces[place].Show(session.CurrentRunData.PlayerPositions[place].SessionPlayerData);
            }
        }
    }
}
