using System.Collections;
using System.Diagnostics;
using Corvane.Data;
using Corvane.Data.Bundles;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Fetches the templates of a driver's kart over several frames, so that the picture never stands still.</summary>
public sealed class CarPartPreviewLoader : Component
{
    private readonly EngineEvent m_onLoadComplete = new();

    /// <summary>Seconds that one frame may spend on it.</summary>
    private readonly float m_loadBatchDelayThreshold = 0.004f;

    private Routine? m_loadingRoutine;
    private bool m_loaded;

    /// <summary>What the last load found.</summary>
    public CarPartPreviewLoadedData LoadedData { get; private set; }

    public bool IsLoading => m_loadingRoutine is not null;

    /// <summary>Begins to load a driver's kart with some of its parts, or all. Before another one, <see cref="Unload"/> has to be called. Under another page nothing is loaded: the page asks again as it comes back.</summary>
    public void SetUp(Characters character, IReadOnlyCollection<CarPart>? carPartFilter)
    {
        if (!m_loaded && m_loadingRoutine is null && IsActiveAndEnabled)
        {
            QXEventDispatch.GenerateEvent(EventNames.CarPartPreviewCharacterChanged, character);
            Routine routine = StartRoutine(Load(character, carPartFilter));
            m_loadingRoutine = m_loaded ? null : routine;                   // what is there already takes no frame
        }
    }

    public void Unload()
    {
        StopRoutine(m_loadingRoutine);
        (m_loadingRoutine, m_loaded, LoadedData) = (null, false, default);
    }

    protected override void OnDisable()
    {
        StopRoutine(m_loadingRoutine);
        m_loadingRoutine = null;
    }

    private IEnumerator Load(Characters character, IReadOnlyCollection<CarPart>? carPartFilter)
    {
        yield return AssetManager.Instance!.LoadBundles([CharacterLoader.CharactersAssetBundle]);
        SceneObject? template = $"s_character_{CharacterDefinition.Get(character)?.Tag}".Asset<SceneObject>();
        if (template.OrNull()?.GetComponentInChildren<CarPartsPlacer>(true) is not { } placer)
        {
            Complete(new CarPartPreviewLoadedData(template, null));
            yield break;
        }
        var parts = new Dictionary<CarPartType, Dictionary<CarPart, Dictionary<string, SceneObject>>>();
        long batchStart = Stopwatch.GetTimestamp();
        // this takes some frames, in which the login may bring new definitions
        CarPartDefinition[] wanted = [.. CarPartDefinition.GetAll().Where(part => part.Fits(character) && carPartFilter?.Contains(part.CarPart) != false)];
        foreach (CarPartDefinition part in wanted)
        {
            Dictionary<string, SceneObject> variants = parts.TryGetOrNew(part.CarPartType).TryGetOrNew(part.CarPart);
            foreach (CarPartsPlacer.CarPartPlacement placement in placer.CarPartPlacements.Where(placement => placement.CarPartType == part.CarPartType && !variants.ContainsKey(placement.Variant)))
            {
                if (CarPartsManager.GetCarPartAssetName(part.CarPart, placement.Variant).Asset<SceneObject>() is { } found)
                {
                    variants[placement.Variant] = found;
                }
                if (Stopwatch.GetElapsedTime(batchStart).TotalSeconds >= m_loadBatchDelayThreshold)
                {
                    yield return null;
                    batchStart = Stopwatch.GetTimestamp();
                }
            }
        }
        Complete(new CarPartPreviewLoadedData(template, parts));
    }

    private void Complete(CarPartPreviewLoadedData data)
    {
        (LoadedData, m_loaded, m_loadingRoutine) = (data, true, null);
        m_onLoadComplete.Invoke();
    }
}
