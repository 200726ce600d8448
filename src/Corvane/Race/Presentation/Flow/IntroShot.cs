namespace Corvane.Race.Presentation;

/// <summary>A look at the grid: where the camera goes and what it looks at, seen from between the leaders of the teams.</summary>
public sealed class IntroShot
{
    /// <summary>Which part of the intro it takes.</summary>
    public float m_share;

    public Vector3 m_from;
    public Vector3 m_to;
    public Vector3 m_lookAtFrom;
    public Vector3 m_lookAtTo;
    public bool m_namesRivals;
    public bool m_namesOwnTeam;
}
