namespace Corvane.Ui.Kit;

/// <summary>Stands the picture beside it on its pivot, so that pictures of any size and shape have their feet at one place.</summary>
public sealed class PivotedImage : Component
{
    /// <summary>The room above the pivot; without it there is enough.</summary>
    private readonly RectTransform? m_bounds;
    private readonly bool m_useSpritesCustomPivot = true;
    private readonly bool m_useNativeSize = true;

    protected override void OnEnable() => UIUtils.ApplySpriteCustomPivotToTransform(GetComponent<Image>(), m_bounds, m_useSpritesCustomPivot, m_useNativeSize);
}
