namespace Corvane.Ui.Kit;

/// <summary>Names the margins that a screen takes over from the frame of its content. They count as none while it does.</summary>
public sealed class ZKContentFrameControllerOverride
{
    private IZKContentFrameControllerOverrideHandler? m_handler;

    public bool OverrideLandscapeSideMargin { private get; init; }

    public bool OverrideLandscapeBottomMargin { private get; init; }

    public bool OverridePortraitTopMargin { private get; init; }

    public bool OverridePortraitBottomMargin { private get; init; }

    public bool IsOverrideActive => m_handler?.IsOverrideActive() == true;

    public bool IsLandscapeSideMarginOverridden => OverrideLandscapeSideMargin && IsOverrideActive;

    public bool IsLandscapeBottomMarginOverridden => OverrideLandscapeBottomMargin && IsOverrideActive;

    public bool IsPortraitTopMarginOverridden => OverridePortraitTopMargin && IsOverrideActive;

    public bool IsPortraitBottomMarginOverridden => OverridePortraitBottomMargin && IsOverrideActive;

    /// <summary>The first handler stays.</summary>
    public void SetContentFrameControllerOverrideHandler(IZKContentFrameControllerOverrideHandler handler) => m_handler ??= handler;

    public void RegisterToHandler(Action<bool> onApply)
    {
        if (m_handler is not null)
        {
            m_handler.OnApply += onApply;
        }
    }

    public void UnregisterToHandler(Action<bool> onApply)
    {
        if (m_handler is not null)
        {
            m_handler.OnApply -= onApply;
        }
    }
}
