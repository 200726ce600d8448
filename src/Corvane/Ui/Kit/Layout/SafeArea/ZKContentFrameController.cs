using Corvane.Platform;

namespace Corvane.Ui.Kit;

/// <summary>Holds what a page shows inside of the part of the screen that nothing covers. The content glides there when that part changes.</summary>
public sealed class ZKContentFrameController : Component
{
    /// <summary>How much of what is covered counts when the screen lies across: only its corners reach that far.</summary>
    private const float SideRatioShrink = 0.35f;
    private const float NoRatio = 0;

    private readonly RectTransform? m_contentRoot;
    private readonly bool m_landscapeNotchDodge;
    private readonly bool m_portraitNotchDodge;
    private readonly float m_lerpTransitionTime = 0.3f;
    private readonly ViewSafeArea[] m_safeAreaViews = [];
    private ZKContentFrameControllerOverride? m_contentFrameControllerOverride;
    private (Vector2 Min, Vector2 Max)? m_initialAnchors;
    private Routine? m_glide;

    /// <param name="force">Whether margins count that a screen has taken over.</param>
    public void Apply(bool force)
    {
        if (m_contentRoot.OrNull() is not { } content || ScreenManager.Instance is not { } screen)
        {
            return;
        }
        (Vector2 min, Vector2 max) = m_initialAnchors ??= (content.AnchorMin, content.AnchorMax);
        (Vector2 lower, Vector2 upper) = screen.Orientation == UIOrientation.Landscape ? LandscapeMargins(force) : PortraitMargins(force);
        content.GetComponentInParent<Canvas>().OrNull()?.FittedShare = Vector2.One - lower - upper;  // or what is made for the whole width would overlap
        StartLerp(content, min + lower, max - upper);
    }

    /// <summary>Lets a screen take margins over; the first one stays.</summary>
    public void SetOverride(ZKContentFrameControllerOverride taken)
    {
        if (m_contentFrameControllerOverride is null)
        {
            UnregisterEvents();
            m_contentFrameControllerOverride = taken;
            RegisterEvents();
        }
    }

    protected override void OnEnable()
    {
        RegisterEvents();
        if (m_contentFrameControllerOverride is not { IsOverrideActive: true })
        {
            Apply(force: false);
        }
    }

    protected override void OnDisable() => UnregisterEvents();

    private void RegisterEvents()
    {
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnSafeAreaChange += ReactToSafeArea;
            screen.OnOrientationChange += ReactToOrientation;
        }
        m_contentFrameControllerOverride?.RegisterToHandler(Apply);
    }

    private void UnregisterEvents()
    {
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnSafeAreaChange -= ReactToSafeArea;
            screen.OnOrientationChange -= ReactToOrientation;
        }
        m_contentFrameControllerOverride?.UnregisterToHandler(Apply);
    }

    private void ReactToSafeArea(bool isAnythingCovered) => Apply(force: false);

    private void ReactToOrientation()
    {
        if (m_contentFrameControllerOverride is not { IsOverrideActive: true })
        {
            Apply(force: false);
        }
    }

    private (Vector2 Lower, Vector2 Upper) LandscapeMargins(bool force)
    {
        if (!m_landscapeNotchDodge)
        {
            return default;
        }
        Rect safe = Screen.SafeArea;
        float side = Margin(Math.Max(safe.X, Screen.Width - safe.Max.X), !force && m_contentFrameControllerOverride is { IsLandscapeSideMarginOverridden: true });
        float bottom = Margin(safe.Y, !force && m_contentFrameControllerOverride is { IsLandscapeBottomMarginOverridden: true });
        return (new Vector2(side, bottom) * SideRatioShrink, new Vector2(side, 0) * SideRatioShrink);
    }

    private (Vector2 Lower, Vector2 Upper) PortraitMargins(bool force)
    {
        if (!m_portraitNotchDodge)
        {
            return default;
        }
        Rect safe = Screen.SafeArea;
        float top = Margin(Screen.Height - safe.Max.Y, !force && m_contentFrameControllerOverride is { IsPortraitTopMarginOverridden: true });
        float bottom = Margin(safe.Y, !force && m_contentFrameControllerOverride is { IsPortraitBottomMarginOverridden: true });
        return (new Vector2(0, bottom), new Vector2(0, top));
    }

    private static float Margin(float pixels, bool isTakenOver) => isTakenOver ? NoRatio : pixels / Screen.Height;

    private void StartLerp(RectTransform content, Vector2 targetMin, Vector2 targetMax)
    {
        StopRoutine(m_glide);
        (Vector2 startMin, Vector2 startMax) = (content.AnchorMin, content.AnchorMax);
        if ((startMin, startMax) != (targetMin, targetMax))
        {
            m_glide = StartRoutine(CurveSteps.Glide(m_lerpTransitionTime, share =>
                (content.AnchorMin, content.AnchorMax) = (Vector2.Lerp(startMin, targetMin, share), Vector2.Lerp(startMax, targetMax, share))));
        }
        Array.ForEach(m_safeAreaViews, view => view.Refresh(new ViewSafeAreaParameters(targetMin * content.Rect.Size, targetMax * content.Rect.Size, targetMin, targetMax)));
    }
}
