namespace Corvane.Ui.Kit;

/// <summary>A screen that decides for a while itself how near its content comes to the edges.</summary>
public interface IZKContentFrameControllerOverrideHandler
{
    /// <summary>Has the frame placed anew; with true all margins count, also those that are taken over.</summary>
    event Action<bool> OnApply;

    bool IsOverrideActive();
}
