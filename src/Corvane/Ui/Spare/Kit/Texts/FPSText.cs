/*
 * Counts frames over at least m_updateInterval of unscaled time, shows their average and then
 * begins a new count.
 */
using System.Globalization;

namespace Corvane.Ui.Kit;

/// <summary>Tells how many pictures a second the game draws; yellow below 30, red below 10.</summary>
public sealed class FPSText : Component
{
    private readonly float m_updateInterval = 0.5f;
    private double m_since;
    private int m_frames;

    protected override void OnEnable() => (m_since, m_frames) = (Time.UnscaledNow, 0);

    protected override void Update()
    {
        m_frames++;
        double passed = Time.UnscaledNow - m_since;
        if (passed >= m_updateInterval && GetComponent<Text>() is { } text)
        {
            // Divides by the time that really passed: 15 frames in 0.5 seconds give 30, which is
            // still white.
            double rate = m_frames / passed;
            text.Content = rate.ToString("F2", CultureInfo.InvariantCulture) + " FPS";
            text.Colour = Colour.Parse(rate < 10 ? "#FF0000" : rate < 30 ? "#FFEB04" : "#FFFFFF");
            // Called only to reset the start time and the count.
            OnEnable();
        }
    }
}
