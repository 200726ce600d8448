namespace Corvane.Race.Presentation;

/// <summary>How finely a section of a road is drawn.</summary>
internal enum RoadGrade
{
    Fine,
    Coarse,

    /// <summary>Too far away to tell stones, lines and bands apart.</summary>
    Far,
}
