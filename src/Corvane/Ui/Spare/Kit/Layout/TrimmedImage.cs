namespace Corvane.Ui.Kit;

/// <summary>Makes a picture as high as the room for it, however wide it becomes.</summary>
public sealed class TrimmedImage : Component
{
    private readonly RectTransform? m_bounds;
    private readonly Image? m_image;

    protected override void OnEnable()
    {
        if ((m_image.OrNull() ?? GetComponent<Image>()) is { Sprite: { } sprite } image)
        {
            float height = (m_bounds.OrNull() ?? (RectTransform)Transform).Rect.Height;
            image.RectTransform.SetSize(sprite.Size * (height / sprite.Size.Y));
        }
    }
}
