/*
 * Sets every listed gradient to one pair of colours and later gives each its own pair back,
 * matched by its place in the array. Subclasses can supply another pair through SwapTo.
 */
namespace Corvane.Ui.Kit;

/// <summary>Exchanges the colours of runs from one colour to another.</summary>
public class QXGradientColourSwapper : LookSwapper
{
    private readonly Colour m_swapToGradientStartColour = Colour.White;
    private readonly Colour m_swapToGradientEndColour = Colour.White;
    private readonly VertexGradient[] m_gradientsToSwap = [];
    private (Colour Start, Colour End)[] m_cachedGradientColours = [];

    protected virtual (Colour Start, Colour End) SwapTo => (m_swapToGradientStartColour, m_swapToGradientEndColour);

    protected override void Show(bool isSwapped)
    {
        // Recorded only on the way in. The base class calls Show only when the state changes,
        // starting from not swapped, so the records exist before they are read.
        if (isSwapped)
        {
            m_cachedGradientColours = [.. m_gradientsToSwap.Select(static gradient => (gradient.StartColour, gradient.EndColour))];
        }
        for (int i = 0; i < m_gradientsToSwap.Length; i++)
        {
            (m_gradientsToSwap[i].StartColour, m_gradientsToSwap[i].EndColour) = isSwapped ? SwapTo : m_cachedGradientColours[i];
        }
    }
}
