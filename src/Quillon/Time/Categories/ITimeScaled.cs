namespace Quillon;

/// <summary>Something that runs in a category of time, with what has passed of it.</summary>
public interface ITimeScaled
{
    /// <summary>The category stands still; the manager sets it.</summary>
    bool IsPaused { get; set; }

    void OnUpdate(float deltaTime)
    {
    }

    void OnFixedStepUpdate(float deltaTime)
    {
    }

    void OnLateFrameUpdate(float deltaTime)
    {
    }

    void OnPause()
    {
    }

    void OnResume()
    {
    }
}
