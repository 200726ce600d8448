namespace Corvane.Ui.Kit;

/// <summary>A plain bar that can be hidden with all that belongs to it.</summary>
public sealed class GenericProgressBar : Component
{
    private readonly SceneObject? m_content;
    private readonly Image? m_bar;

    public void SetActive(bool active) => m_content.OrNull()?.SetActive(active);

    /// <param name="fill">What is full.</param>
    /// <param name="maximum">What the whole bar is.</param>
    public void SetFill(float fill, float maximum = 1)
    {
        if (m_bar.OrNull() is { } bar)
        {
            bar.FillAmount = maximum > 0 ? Maths.Clamp01(fill / maximum) : 0;
        }
    }
}
