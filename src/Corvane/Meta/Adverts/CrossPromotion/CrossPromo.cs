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
    private const string Folder = "grid";

    /// <summary>Earlier versions kept it here.</summary>
    private const string OldFolder = "other_games";

    private readonly CrossPromoLibrary m_library;
    private readonly SharedResourcePool<string, Sprite> m_pictures = new(EngineObject.Destroy);

    /// <summary>What was shown once stays at hand for the next visit, as long as its game is known.</summary>
    private readonly List<Sprite> m_shown = [];
    private readonly string m_question;
    private Routine? m_sync;

    public CrossPromo(CrossPromoConfigurationAsset settings)
    {
        m_library = new CrossPromoLibrary(settings.CanUseLocalStorage ? new CrossPromoResourceManager(Path.Combine(Paths.Writable, Folder)) : new CrossPromoResourceManagerCacheOnly(), new CrossPromoDataParser(new CrossPromoConfig(
            settings.RouterPropertyName, Version.Parse(MasterManifest.VersionNumber), settings.PlatformName, Language.GetLanguage().GetString())));
        m_question = $"?title={Uri.EscapeDataString(settings.GameTitle)}&version={MasterManifest.VersionNumber}&country={QXEngineCore.GetDeviceISO2CountryCode()}";
        new CrossPromoResourceManager(Path.Combine(Paths.Writable, OldFolder)).KeepOnly([]);
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => m_sync = RoutineUtils.RunRoutine(Sync()));
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => RoutineUtils.StopUtilRoutine(ref m_sync));
    }

    /// <summary>Games have become known.</summary>
    public event Action<CrossPromoMetaData>? Initialised;

    /// <summary>The button that leads to the games shows one of them, the so manieth time.</summary>
    public event Action<CrossPromoAd, int>? LaunchButtonShown;

    /// <summary>The player wants to see the games, beginning with the one at this place.</summary>
    public event Action<CrossPromoMetaData, int>? FullScreenViewRequested;

    /// <summary>The player looks at a game, follows it, and has seen enough.</summary>
    public event Action<CrossPromoAd>? FullScreenViewShown;

    public event Action<CrossPromoAd>? FullScreenButtonClicked;

    public event Action? FullScreenViewClosed;

    /// <summary>The games whose pictures are here; null where there is nothing to tell.</summary>
    public CrossPromoMetaData? MetaData { get; private set; }

    /// <summary>A picture of a known game; null when it has gone meanwhile. Whoever shows it gives it back.</summary>
    public Sprite? RequestTexture(CrossPromoTexture picture)
    {
        if (m_pictures.TryGet(picture.URL) is { } known)
        {
            return known;
        }
        if (m_library.Load(picture) is not { } made)
        {
            return null;
        }
        m_pictures.Add(picture.URL, made);
        m_shown.Add(made);
        return m_pictures.TryGet(picture.URL);
    }

    public void ReleaseTexture(Sprite? picture) => m_pictures.ReleaseResource(picture);

    public void RaiseImpressionEvent(CrossPromoAd game, int impressions) => LaunchButtonShown?.Invoke(game, impressions);

    public void RequestFullScreenView(int place) => FullScreenViewRequested?.Invoke(MetaData!, place);

    public void RaiseFullScreenImpression(CrossPromoAd game) => FullScreenViewShown?.Invoke(game);

    public void RaiseFullScreenButtonClicked(CrossPromoAd game) => FullScreenButtonClicked?.Invoke(game);

    public void RaiseFullScreenClosedEvent() => FullScreenViewClosed?.Invoke();

    private IEnumerator Sync()
    {
        Take(m_library.ReadKept());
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
        Take(answer.Result);
    }

    private void Take(CrossPromoMetaData? known)
    {
        MetaData = known;
        m_shown.ForEach(m_pictures.ReleaseResource);
        m_shown.Clear();
        if (known is not null)
        {
            Initialised?.Invoke(known);
        }
    }
}
