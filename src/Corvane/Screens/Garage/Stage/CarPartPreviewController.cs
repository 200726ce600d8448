using Corvane.Backend.Player;
using Corvane.Input.Steering;
using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver and its kart on a turntable, wherever a page wants them.</summary>
public sealed class CarPartPreviewController : Component
{
    private readonly CarPartPreviewLoader m_previewLoader = null!;
    private readonly CarPartPreview m_preview = null!;
    private readonly PodiumRotation? m_rotator;

    /// <summary>Whether all parts of the kart are loaded, so that they can be changed at once.</summary>
    private readonly bool m_customisable;

    private readonly Dictionary<CarPartType, CarPart> m_selection = [];
    private PlayerState? m_playerState;

    /// <summary>The kart stands there with its parts.</summary>
    public FastAction? OnPreviewReady { get; set; }

    /// <summary>What the player drags to turn the turntable, or null.</summary>
    public TouchDraggingHelper? DragHelper { get; set; }

    /// <summary>The driver that is shown, or 0.</summary>
    public Characters CharacterID { get; private set; }

    /// <summary>What the turntable turns.</summary>
    public Transform? RotatorTransform => m_rotator.OrNull()?.RotatorTransform;

    /// <summary>Shows a driver with the kart that the player gave it; nothing when it stands there already.</summary>
    public void Show(Characters character)
    {
        IReadOnlyDictionary<CarPartType, CarPart> parts = CarPartsManager.CompleteCarParts(character, CharactersManager.GetCharacterState(character).CarParts);
        if (character == CharacterID && (m_preview.IsSetUp || m_previewLoader.IsLoading))
        {
            RefreshParts(parts);
            return;
        }
        Unload();
        Setup(character, PlayerStateManager.Instance!.LocalPlayerState, parts);
    }

    /// <summary>Shows a driver and its kart with these parts, each in its place. Before another driver, <see cref="Unload"/> has to be called.</summary>
    public void Setup(Characters character, PlayerState playerState, IReadOnlyDictionary<CarPartType, CarPart>? carParts)
    {
        (CharacterID, m_playerState) = (character, playerState);
        foreach ((CarPartType type, CarPart part) in carParts ?? new Dictionary<CarPartType, CarPart>())
        {
            m_selection[type] = part;
        }
        m_rotator.OrNull()?.SetUp(DragHelper);
        m_rotator.OrNull()?.TurnToFront();
        m_previewLoader.SetUp(character, m_customisable || carParts is null ? null : [.. carParts.Values]);
    }

    /// <summary>Changes the parts that differ from those on the kart.</summary>
    public void RefreshParts(IReadOnlyDictionary<CarPartType, CarPart> carParts)
    {
        bool isLoaded = m_customisable || carParts.All(part => m_selection.GetValueOrDefault(part.Key) == part.Value);
        if (!isLoaded)
        {
            (Characters character, PlayerState playerState) = (CharacterID, m_playerState!);
            Unload();
            Setup(character, playerState, carParts);
            return;
        }
        foreach ((CarPartType type, CarPart part) in carParts)
        {
            if (m_selection.GetValueOrDefault(type) != part)
            {
                m_selection[type] = part;
                if (m_preview.IsSetUp)
                {
                    m_preview.UpdateCarPart(type, part);
                }
            }
        }
    }

    public void SetRotation(Quaternion rotation, bool instant) => m_rotator.OrNull()?.SetTargetRotation(rotation, instant);

    public void HighlightParts(params IEnumerable<CarPart> carParts)
    {
        if (m_preview.IsSetUp)
        {
            m_preview.HighlightParts(carParts);
        }
    }

    /// <summary>Takes driver and kart away.</summary>
    public void Unload()
    {
        CharacterID = 0;
        m_selection.Clear();
        m_preview.Unload();
        m_previewLoader.Unload();
    }

    public void Action_OnLoadComplete()
    {
        m_preview.SetUp(m_previewLoader.LoadedData, m_playerState!);
        foreach ((CarPartType type, CarPart part) in m_selection)
        {
            m_preview.UpdateCarPart(type, part);
        }
        if (m_selection.Count > 0)
        {
            OnPreviewReady.Invoke();
        }
    }

    protected override void OnDestroy() => m_previewLoader.OrNull()?.Unload();
}
