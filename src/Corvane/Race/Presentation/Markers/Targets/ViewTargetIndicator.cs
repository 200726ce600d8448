namespace Corvane.Race.Presentation;

/// <summary>A marker over the picture that is a single picture.</summary>
public sealed class ViewTargetIndicator : ViewTarget
{
    private readonly Image m_targetImage = null!;

    protected override bool ProjectToScreenSpace => true;

    protected override Vector3 TargetPosition
    {
        set => m_targetImage.Transform.Position = value with { Z = 0 };
    }

    protected override Vector3 TargetScale
    {
        get => m_targetImage.Transform.LocalScale;
        set => m_targetImage.Transform.LocalScale = value;
    }

    protected override Colour TargetColour
    {
        get => m_targetImage.Colour;
        set => m_targetImage.Colour = value;
    }

    protected override void ShowTarget(bool isShown) => m_targetImage.Enabled = isShown;

    protected override void OnSetup(ViewParameters? viewParams)
    {
        base.OnSetup(viewParams);
        if (viewParams is ViewTargetIndicatorParameters { TargetIndicator: { } picture })
        {
            m_targetImage.Sprite = picture;
        }
    }

    protected override void Awake() => ShowTarget(false);
}
