using Corvane.Input.Settings;

namespace Corvane.Screens.Settings;

/// <summary>Sets how loud music or effects are.</summary>
public sealed class VolumeSlider : Component
{
    private readonly Slider m_slider = null!;
    private readonly bool m_isMusic;

    public void SetVolume(float volume) => _ = m_isMusic ? SettingsManager.Instance!.MusicVolume = volume : SettingsManager.Instance!.SfxVolume = volume;

    protected override void OnEnable() => m_slider.Value = m_isMusic ? SettingsManager.Instance!.MusicVolume : SettingsManager.Instance!.SfxVolume;
}
