namespace Quillon;

/// <summary>Holds the profiles of the game and the one in force. Nothing chooses by itself: settings or code do.</summary>
public sealed class ScalablePerformance : Component, ISystem
{
    private readonly List<PerformanceProfile> m_performanceProfiles = [];
    private readonly PerformanceProfile? m_defaultSetting = null;

    /// <summary>Comes when another profile takes force.</summary>
    public event Action<PerformanceProfile>? OnProfileUpdated;

    public PerformanceProfile? ActiveProfile { get; private set; }

    public IReadOnlyList<PerformanceProfile> PerformanceProfiles => m_performanceProfiles;

    public void AddPerformanceProfile(PerformanceProfile profile) => m_performanceProfiles.Add(profile);

    public PerformanceProfile? GetPerformanceProfile(string profileName) => m_performanceProfiles.Find(profile => profile.Name == profileName);

    public void SetPerformanceProfile(string profileName) => SetPerformanceProfile(GetPerformanceProfile(profileName));

    /// <summary>Puts a profile into force; null and the one in force change nothing.</summary>
    public void SetPerformanceProfile(PerformanceProfile? profile)
    {
        if (profile == null || profile.Equals(ActiveProfile))
        {
            return;
        }
        Release();
        ActiveProfile = profile;
        profile.OnProfileUpdated += OnPerformanceProfileEdited;
        OnProfileUpdated?.Invoke(profile);
    }

    protected override void Awake()
    {
        ProcessManager.RegisterSystem(this);
        SetPerformanceProfile(m_defaultSetting);
    }

    protected override void OnDestroy()
    {
        Release();
        ProcessManager.UnregisterSystem(this);
    }

    /// <summary>Tells everybody once more about the profile in force.</summary>
    private void OnPerformanceProfileEdited() => OnProfileUpdated?.Invoke(ActiveProfile!);

    private void Release()
    {
        if (ActiveProfile is { } profile)
        {
            profile.OnProfileUpdated -= OnPerformanceProfileEdited;
        }
    }
}
