using System.Collections;
using Corvane.Localisation;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Meta.Adverts;

/// <summary>Tells players of the studio's other games.</summary>
public sealed class CrossPromo : ISystem
{
    private static readonly HttpClient s_client = new() { Timeout = TimeSpan.FromSeconds(5) };

    private Routine? m_sync;
    private Action<CrossPromoMetaData>? m_initialised;

    public CrossPromo(CrossPromoConfig config)
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => Shutdown());
        m_sync = RoutineUtils.RunRoutine(Sync(config));
    }

    /// <summary>Comes with what there is to tell; at once for those who ask later.</summary>
    public event Action<CrossPromoMetaData> Initialised
    {
        add
        {
            if (MetaData is { } known)
            {
                value(known);
            }
            else
            {
                m_initialised += value;
            }
        }
        remove => m_initialised -= value;
    }

    /// <summary>Null until it has come, and where there is nothing to tell.</summary>
    public CrossPromoMetaData? MetaData { get; private set; }

    /// <summary>Nothing is being asked any more.</summary>
    public bool IsReady => m_sync is null;

    /// <summary>The service for this game and player; null without an address.</summary>
    public static CrossPromo? Create(CrossPromoConfigurationAsset settings) => settings.Server.Length == 0 ? null : new CrossPromo(new CrossPromoConfig(
        $"{settings.Server}/info?title={Uri.EscapeDataString(settings.GameTitle)}&version={MasterManifest.VersionNumber}&country={QXEngineCore.GetDeviceISO2CountryCode()}",
        settings.RouterPropertyName, Version.Parse(MasterManifest.VersionNumber), settings.PlatformName, Language.GetLanguage().GetString()));

    private IEnumerator Sync(CrossPromoConfig config)
    {
        Task<string> answer = s_client.GetStringAsync(new Uri(config.MetaDataURL));
        while (!answer.IsCompleted)
        {
            yield return null;
        }
        MetaData = answer.IsCompletedSuccessfully ? new CrossPromoDataParser(config).Parse(answer.Result) : null;
        m_sync = null;
        if (MetaData is not null)
        {
            m_initialised?.Invoke(MetaData);
        }
    }

    private void Shutdown()
    {
        RoutineUtils.StopUtilRoutine(ref m_sync);
        m_initialised = null;
    }
}
