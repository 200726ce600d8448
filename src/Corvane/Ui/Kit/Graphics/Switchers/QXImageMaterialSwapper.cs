namespace Corvane.Ui.Kit;

/// <summary>Takes the colour out of pictures, and gives it back.</summary>
public sealed class QXImageMaterialSwapper : LookSwapper
{
    private readonly Image[] m_imagesToSwap = [];

    protected override void Show(bool isSwapped)
    {
        foreach (Image image in m_imagesToSwap)
        {
            (image.GetComponent<GreyscaleAndBrightnessModifier>() ?? image.SceneObject.AddComponent<GreyscaleAndBrightnessModifier>()).Enabled = isSwapped;
        }
    }
}
