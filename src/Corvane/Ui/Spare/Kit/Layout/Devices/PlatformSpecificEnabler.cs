namespace Corvane.Ui.Kit;

/// <summary>Shows its object only on one kind of device; this game runs on desktops.</summary>
public sealed class PlatformSpecificEnabler : Component
{
    private readonly Platform m_platform = Platform.Standalone;

    public enum Platform { Android, iOS, Standalone, TvOS }

    protected override void Awake() => SceneObject.SetActive(m_platform == Platform.Standalone);
}
