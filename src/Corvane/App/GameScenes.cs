using Corvane.Platform;
using Corvane.Race.Presentation;
using Corvane.Race.Track;

namespace Corvane.App;

/// <summary>All scenes of the game: those from XML, and the tracks, which are built from their courses.</summary>
public sealed class GameScenes : ISceneSource
{
    private readonly SceneFolder m_folder = new(Paths.Shipped);
    private readonly CourseScenes m_courses = new(Path.Combine(Paths.Shipped, "tracks"));

    /// <summary>Pages show the courses in the colours of their zones: without one of these the player would miss more than a course.</summary>
    public GameScenes() => DamagedContentException.Guard("zones.json", () => ZoneLook.Check(m_courses.Zones));

    public int IndexOf(string name)
    {
        int course = m_courses.IndexOf(name);
        return course < 0 ? m_folder.IndexOf(name) : 10000 + course;
    }

    public void Fill(Scene scene)
    {
        if (m_courses.IndexOf(scene.Name) >= 0)
        {
            m_courses.Fill(scene);
        }
        else
        {
            m_folder.Fill(scene);
        }
    }
}
