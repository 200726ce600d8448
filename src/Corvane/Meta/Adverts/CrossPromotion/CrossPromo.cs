using System.Collections;
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Meta.Adverts;

/// <summary>Knows the studio's other games: at once those of last time, and whatever the server of this machine tells of once it is there.</summary>
public sealed class CrossPromo : ISystem
{
    /// <summary>Everything in this folder belongs to the service.</summary>
    private const string Folder = "other_games";

    private readonly CrossPromoLibrary m_library;
    private readonly string m_question;
    private Routine? m_sync;

    public CrossPromo(CrossPromoConfigurationAsset settings)
    {
        m_library = new CrossPromoLibrary(Path.Combine(Paths.Writable, Folder), new CrossPromoDataParser(new CrossPromoConfig(
            settings.RouterPropertyName, Version.Parse(MasterManifest.VersionNumber), settings.PlatformName, Language.GetLanguage().GetString())));
        m_question = $"?title={Uri.EscapeDataString(settings.GameTitle)}&version={MasterManifest.VersionNumber}&country={QXEngineCore.GetDeviceISO2CountryCode()}";
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => m_sync = RoutineUtils.RunRoutine(Sync()));
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => RoutineUtils.StopUtilRoutine(ref m_sync));
    }

    /// <summary>The games whose pictures are here; null where there is nothing to tell.</summary>
    public CrossPromoMetaData? MetaData { get; private set; }

    /// <summary>A picture of a known game; null when it has gone meanwhile.</summary>
    public Sprite? Load(CrossPromoTexture picture) => m_library.Load(picture);

    private IEnumerator Sync()
    {
        MetaData = m_library.ReadKept();
        for (var wait = new WaitForRealSeconds(1); HomeServices.OtherGames is null;)
        {
            if (!URLManager.HasServer)
            {
                yield break;
            }
            yield return wait;
        }
        var address = new Uri(HomeServices.OtherGames, m_question);
        Task<CrossPromoMetaData?> answer = Task.Run(() => m_library.Fetch(address));
        while (!answer.IsCompleted)
        {
            yield return null;
        }
        MetaData = answer.Result;
    }
}
