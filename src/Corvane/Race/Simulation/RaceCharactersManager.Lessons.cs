namespace Corvane.Race.Simulation;

public sealed partial class RaceCharactersManager
{
    /// <summary>A lesson has stopped time in the race, and only the lesson lets it go on.</summary>
    public bool IsHeldByLesson { get; private set; }

    /// <summary>Stops time in the race along a curve over real seconds; everything else may go on, such as steering.</summary>
    public void HoldForLesson(AnimationCurve timeScale)
    {
        IsHeldByLesson = true;
        PauseGame(paused: true, alsoAffectTimeScale: true, timeScale);
    }

    public void EndLesson(AnimationCurve timeScale)
    {
        IsHeldByLesson = false;
        PauseGame(paused: false, alsoAffectTimeScale: true, timeScale);
    }
}
