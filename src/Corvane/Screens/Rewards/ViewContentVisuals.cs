using Corvane.Ui.Framework;

namespace Corvane.Screens.Rewards;

/// <summary>The pictures of which a box or a bundle is put together: its lid, open and closed, its lower half, and what makes it special.</summary>
public sealed class ViewContentVisuals : ViewBase<ViewContentVisualsParameters>
{
    private readonly Image? m_chestTopOpen;
    private readonly Image? m_chestTopOpenVariant;
    private readonly Image? m_chestTopClosed;
    private readonly Image? m_chestTopClosedVariant;
    private readonly Image? m_chestBottom;
    private readonly Image? m_chestBottomVariant;

    protected override void OnSetup(ViewContentVisualsParameters parameters)
    {
        if (parameters.ChestDefinition is { } chest)
        {
            Show(m_chestTopOpen, chest.ChestTopOpen);
            Show(m_chestTopOpenVariant, chest.ChestTopOpenVariant);
            Show(m_chestTopClosed, chest.ChestTopClosed);
            Show(m_chestTopClosedVariant, chest.ChestTopClosedVariant);
            Show(m_chestBottom, chest.ChestBottom);
            Show(m_chestBottomVariant, chest.ChestBottomVariant);
        }
        else if (parameters.StoreBundleDefinition is { } bundle)
        {
            Show(m_chestTopOpen, bundle.ContainerTopOpen);
            Show(m_chestTopOpenVariant, bundle.ContainerTopOpenVariant);
            Show(m_chestTopClosed, bundle.ContainerTopClosed.OrNull() ?? bundle.ClosedContainerSprite);
            Show(m_chestTopClosedVariant, bundle.ContainerTopClosedVariant);
            Show(m_chestBottom, bundle.ContainerBottom);
            Show(m_chestBottomVariant, bundle.ContainerBottomVariant);
        }
        ShowLid(m_chestTopClosed, m_chestTopOpen, parameters.IsOpen);
        ShowLid(m_chestTopClosedVariant, m_chestTopOpenVariant, parameters.IsOpen);
    }

    /// <summary>One lid is seen at a time. What has but one looks the same open and closed.</summary>
    private static void ShowLid(Image? closed, Image? open, bool isOpen)
    {
        if (closed.OrNull()?.Sprite != null && open.OrNull()?.Sprite != null)
        {
            closed!.SceneObject.SetActive(!isOpen);
            open!.SceneObject.SetActive(isOpen);
        }
    }

    private static void Show(Image? image, Sprite? sprite)
    {
        if (image.OrNull() is { } shown)
        {
            shown.Sprite = sprite;
            shown.SceneObject.SetActive(sprite != null);
        }
    }
}
