using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Makes an element as large as the window, whatever it is in.</summary>
public sealed class RectTransformFillScreenSize : Component
{
    private readonly RectTransformModifier m_transformModifier = null!;

    protected override void OnEnable()
    {
        RectTransform element = m_transformModifier.RectTransform;
        element.SetSize(new Vector2(Screen.Width, Screen.Height) / element.PixelsPerUnit);
    }
}
