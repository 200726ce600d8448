namespace Engine;

/// <summary>Knows the scenes of a game.</summary>
public interface ISceneSource
{
    /// <summary>The scene's number, the same in each run, or -1 when there is no such scene.</summary>
    int IndexOf(string name);

    /// <summary>Creates the scene's objects and wakes them up once all are wired. Meanwhile what has no parent goes to this scene.</summary>
    void Fill(Scene scene);
}
