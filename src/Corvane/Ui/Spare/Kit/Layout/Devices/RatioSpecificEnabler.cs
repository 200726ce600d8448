/*
 * Compares the window's width by height with a limit once, on waking, and sets its object active
 * accordingly; later resizing changes nothing.
 */
namespace Corvane.Ui.Kit;

/// <summary>Shows its object only in windows of some shapes.</summary>
public sealed class RatioSpecificEnabler : Component
{
    private readonly Comparison m_comparison = Comparison.GreaterThanOrEqualTo;
    private readonly float m_ratio = 0.75f;

    public enum Comparison { LessThan, LessThanOrEqualTo, GreaterThan, GreaterThanOrEqualTo }

    /// <param name="ratio">Width by height.</param>
    public bool ShouldEnableForRatio(float ratio) => m_comparison switch
    {
        Comparison.LessThan => ratio < m_ratio,
        Comparison.LessThanOrEqualTo => ratio <= m_ratio,
        Comparison.GreaterThan => ratio > m_ratio,
        _ => ratio >= m_ratio,
    };

    /// <summary>
    /// The cast keeps the fraction: 600 by 800 gives 0.75, which just passes the default
    /// comparison.
    /// </summary>
    protected override void Awake() => SceneObject.SetActive(ShouldEnableForRatio((float)Screen.Width / Screen.Height));
}
