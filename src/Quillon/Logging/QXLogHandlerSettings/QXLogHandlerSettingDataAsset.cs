namespace Quillon;

/// <summary>What is kept of the log on each platform.</summary>
public sealed class QXLogHandlerSettingDataAsset : DataAsset
{
    private readonly QXLogHandlerSetting[] m_platformSettings = [];
    private readonly ExclusionList[] m_logExclusionList = [];

    public IReadOnlyList<ExclusionList> LogExclusionList => m_logExclusionList;

    /// <summary>The first setting for this platform.</summary>
    public QXLogHandlerSetting? GetPlatformSetting() =>
        Array.Find(m_platformSettings, setting => string.Equals(setting.Platform, PlatformUtils.GetActivePlatformIdentifier(), StringComparison.OrdinalIgnoreCase));
}
