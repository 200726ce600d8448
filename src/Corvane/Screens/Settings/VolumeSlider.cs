using Corvane.Input.Settings;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Settings;

/// <summary>
/// Sets how loud music or effects are, and whether they are heard at all. Keys select the row as a whole: sideways they move its slider, and a press
/// moves its switch.
/// </summary>
public sealed class VolumeSlider : QXSelectable, ISubmitHandler
{
    private readonly Slider m_slider = null!;
    private readonly QXToggleButton m_toggle = null!;
    private readonly bool m_isMusic;

    /// <summary>How loud it was when it was switched off.</summary>
    private float m_before = 1;

    private static SettingsManager Settings => SettingsManager.Instance!;

    public void SetVolume(float volume)
    {
        _ = m_isMusic ? Settings.MusicVolume = volume : Settings.SfxVolume = volume;
        Show();
    }

    public void Toggle(bool on)
    {
        m_before = on ? m_before : m_slider.Value;
        SetVolume(on ? m_before : 0);
    }

    public void OnSubmit(BaseEventData eventData) => m_toggle.Press();

    public override void OnMove(AxisEventData eventData)
    {
        if (eventData.MoveDirection is MoveDirection.Left or MoveDirection.Right)
        {
            m_slider.OnMove(eventData);
        }
        else
        {
            base.OnMove(eventData);
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    private void Show() => (m_slider.Value, m_toggle.IsOn) = m_isMusic ? (Settings.MusicVolume, Settings.MusicEnabled) : (Settings.SfxVolume, Settings.SfxEnabled);
}
