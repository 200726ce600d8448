using Corvane.Localisation;

namespace Corvane.Screens.Race;

/// <summary>Tells how far a race is that comes or goes, and a piece of advice.</summary>
public sealed class LoadingBar : Component
{
    /// <summary>In this time the bar comes two thirds of its way by itself, since what is loaded tells of itself only at its end.</summary>
    private const float CreepSeconds = 1.6f;

    /// <summary>Once all is there the bar comes to its end before the screen fades.</summary>
    private const float FillSeconds = 0.15f;

    private static int s_advicesGiven;

    private readonly RectTransform m_progress = null!;
    private readonly Text m_advice = null!;
    private readonly string[] m_advices = [];
    private float m_share;

    public bool IsFull => m_share >= 1;

    /// <param name="keepsAdvice">The player may still be reading it.</param>
    public void Begin(bool keepsAdvice)
    {
        s_advicesGiven += keepsAdvice && s_advicesGiven > 0 ? 0 : 1;
        m_advice.Content = StringTable.GetString(m_advices[(s_advicesGiven - 1) % m_advices.Length]);
        Show(0);
    }

    public void Follow(float share) =>
        Show(Math.Max(Maths.Lerp(m_share, 1, 1 - MathF.Exp(-Time.UnscaledDelta / CreepSeconds)), Maths.Lerp(m_share, share, 0.3f)));

    public void Fill() => Show(Math.Min(1, m_share + (Time.UnscaledDelta / FillSeconds)));

    private void Show(float share)
    {
        m_share = share;
        m_progress.AnchorMax = new Vector2(Math.Max(0.06f, share), 1);
    }
}
