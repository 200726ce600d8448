using Corvane.Platform.Metrics;
using Tarvo.Enums;

namespace Corvane.Input.Settings;

/// <summary>What the player has set on this device: sound, vibration and how to steer.</summary>
public sealed class SettingsManager : ComponentSingleton<SettingsManager>
{
    private const string MusicFader = "musicVolume";
    private const string SfxFader = "sfxVolume";

    private float m_maxVolumeValue;
    private float m_minVolumeValue = -80;
    private float m_maxMusicVolumeValue = -4.5f;
    private bool m_vibrationEnabled = true;

    /// <summary>Comes after the player chose another way to steer.</summary>
    public FastAction? OnSteeringSchemeChanged { get; set; }

    public bool GlimletControlsInverted { get; set; }

    public SteeringSensitivity SteeringSensitivity { get; set; } = SteeringSensitivity.Medium;

    public SteeringScheme SteeringScheme { get; set; } = SteeringScheme.BigWheel;

    public bool SteeringPositionLocked { get; set; }

    /// <summary>Whether the big wheel is drawn.</summary>
    public bool SteeringWheelEnabled { get; set; }

    public bool ScreenRecordingEnabled { get; set; }

    public bool MusicEnabled
    {
        get => MusicVolume > 0;
        set => MusicVolume = value == MusicEnabled ? MusicVolume : value ? 1 : 0;
    }

    public bool SfxEnabled
    {
        get => SfxVolume > 0;
        set => SfxVolume = value == SfxEnabled ? SfxVolume : value ? 1 : 0;
    }

    /// <summary>How loud music is, from 0 to 1.</summary>
    public float MusicVolume
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            AudioMixer.SetFloat(MusicFader, LevelOf(field, m_maxMusicVolumeValue));
        }
    } = 1;

    /// <summary>How loud effects are, from 0 to 1.</summary>
    public float SfxVolume
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            AudioMixer.SetFloat(SfxFader, LevelOf(field, m_maxVolumeValue));
        }
    } = 1;

    public bool VibrationEnabled
    {
        get => m_vibrationEnabled;
        set
        {
            if (m_vibrationEnabled != value)
            {
                m_vibrationEnabled = value;
                ApplyVibration();
            }
        }
    }

    public void SetSteeringSensitivity(SteeringSensitivity sensitivity)
    {
        if (sensitivity != SteeringSensitivity)
        {
            MetricsCollector.Collect(new MetricsEvent.SettingsUpdated(Keys.Sensitivity, SteeringSensitivity.GetString(), sensitivity.GetString()));
            SteeringSensitivity = sensitivity;
        }
    }

    public void SetGlimletControlsInverted(bool inverted)
    {
        if (inverted != GlimletControlsInverted)
        {
            MetricsCollector.Collect(new MetricsEvent.SettingsUpdated(Keys.ControlsInverted, GlimletControlsInverted.ToString(), inverted.ToString()));
            GlimletControlsInverted = inverted;
        }
    }

    public void SetSteeringScheme(SteeringScheme scheme)
    {
        if (scheme != SteeringScheme)
        {
            MetricsCollector.Collect(new MetricsEvent.SettingsUpdated(Keys.Scheme, SteeringScheme.GetString(), scheme.GetString()));
            SteeringScheme = scheme;
            OnSteeringSchemeChanged.Invoke();
        }
    }

    /// <summary>The names under which the settings are saved.</summary>
    public static IReadOnlyCollection<string> SavedKeys { get; } = [Keys.Music, Keys.MusicVolume, Keys.Sfx, Keys.SfxVolume, Keys.Vibration, Keys.Sensitivity, Keys.ControlsInverted, Keys.WheelShown, Keys.Scheme, Keys.PositionLocked];

    /// <summary>Silences music and effects without changing the settings, as while an advert plays.</summary>
    public void TemporarilyMuteAudio()
    {
        AudioMixer.SetFloat(MusicFader, m_minVolumeValue);
        AudioMixer.SetFloat(SfxFader, m_minVolumeValue);
    }

    public void RestoreMutedAudio() => (SfxVolume, MusicVolume) = (SfxVolume, MusicVolume);

    public void MuteAppAudio(bool mute) => AudioMixer.SetFloat(AudioMixer.Master, mute ? m_minVolumeValue : m_maxVolumeValue);

    protected override void OnEnable()
    {
        RestoreMutedAudio();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        ApplyVibration();
    }

    protected override void OnDisable()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    /// <summary>In decibels, such that half the way sounds half as loud.</summary>
    private float LevelOf(float share, float most) => share > 0 ? Math.Max(m_minVolumeValue, most + (33 * MathF.Log10(share))) : m_minVolumeValue;

    private void ApplyVibration() => VibrationManager.Instance.OrNull()?.SetVibrationFromSettings(m_vibrationEnabled);

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(Keys.Music, MusicEnabled);
        properties.AddProperty(Keys.MusicVolume, MusicVolume);
        properties.AddProperty(Keys.Sfx, SfxEnabled);
        properties.AddProperty(Keys.SfxVolume, SfxVolume);
        properties.AddProperty(Keys.Fullscreen, Screen.IsFullscreen);
        properties.AddProperty(Keys.ScreenRecording, ScreenRecordingEnabled);
        properties.AddProperty(Keys.Vibration, m_vibrationEnabled);
        properties.AddProperty(Keys.Sensitivity, SteeringSensitivity.GetString());
        properties.AddProperty(Keys.ControlsInverted, GlimletControlsInverted);
        properties.AddProperty(Keys.WheelShown, SteeringWheelEnabled);
        properties.AddProperty(Keys.Scheme, SteeringScheme.GetString());
        properties.AddProperty(Keys.PositionLocked, SteeringPositionLocked);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        MusicVolume = properties.AsFloat(Keys.MusicVolume, Flag(Keys.Music, true) ? 1 : 0);
        SfxVolume = properties.AsFloat(Keys.SfxVolume, Flag(Keys.Sfx, true) ? 1 : 0);
        Screen.IsFullscreen = Flag(Keys.Fullscreen, Screen.IsFullscreen);
        ScreenRecordingEnabled = Flag(Keys.ScreenRecording, false);
        VibrationEnabled = Flag(Keys.Vibration, true);
        SteeringSensitivity = Choice(Keys.Sensitivity, SteeringSensitivity.Medium);
        GlimletControlsInverted = Flag(Keys.ControlsInverted, false);
        SteeringWheelEnabled = Flag(Keys.WheelShown, false);
        SteeringScheme = Choice(Keys.Scheme, SteeringScheme.BigWheel);
        SteeringPositionLocked = Flag(Keys.PositionLocked, false);

        bool Flag(string key, bool otherwise) => bool.TryParse(properties.AsString(key), out bool value) ? value : otherwise;

        T Choice<T>(string key, T otherwise) where T : struct, Enum => EnumExtensions.TryParse(properties.AsString(key), out T value) ? value : otherwise;
    }

    private static class Keys
    {
        public const string Music = "music_enabled_setting";
        public const string MusicVolume = "music_volume_setting";
        public const string Sfx = "sfx_enabled_setting";
        public const string SfxVolume = "sfx_volume_setting";
        public const string Fullscreen = "full_screen_setting";
        public const string ScreenRecording = "screen_recording_enabled_setting";
        public const string Vibration = "vibration_enabled_setting";
        public const string Sensitivity = "steering_sensitivity_setting";
        public const string ControlsInverted = "glimlet_controls_inverted_setting";
        public const string WheelShown = "steering_wheel_enabled_setting";
        public const string Scheme = "steering_scheme";
        public const string PositionLocked = "steering_position_locked";
    }
}
