using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The card of a track: its name, where it lies, how hard it is, and how it runs. It can be picked.</summary>
public sealed class TrackDataView : Component
{
    private readonly Text? m_textComponent;
    private readonly Text? m_zoneTextComponent;
    private readonly Text? m_trackCreatorTimeTextComponent;
    private readonly Image? m_trackMapImage;
    private readonly SceneObject? m_selectedMark;
    private TrackDefinition? m_trackDefinition;
    private Action<TrackDataView, TrackDefinition>? m_callback;

    /// <summary>Whether the card is the chosen one.</summary>
    public Observable<bool> Selected { get; } = new();

    public Bindable<string> DifficultyName { get; } = new("");

    public Bindable<Colour> DifficultyColor { get; } = new(Colour.White);

    public Bindable<Colour> ZoneColorA { get; } = new(Colour.White);

    public Bindable<Colour> ZoneColorB { get; } = new(Colour.White);

    public Bindable<Colour> ZoneColorC { get; } = new(Colour.White);

    /// <summary>The laps that the track usually has, and those that somebody has chosen for this time.</summary>
    public Bindable<string> DefinitionLaps { get; } = new("");

    public Bindable<string> OverridenLaps { get; } = new("");

    public Tracks Track => m_trackDefinition?.TrackType ?? 0;

    public void SetUp(TrackDefinition? track, Action<TrackDataView, TrackDefinition>? selectionCallback)
    {
        if (track is null)
        {
            return;
        }
        (m_trackDefinition, m_callback) = (track, selectionCallback);
        DifficultyDefinition? difficulty = DifficultyDefinition.Get(track.Difficulty);
        (DifficultyName.Value, DifficultyColor.Value) = (difficulty?.DifficultyName ?? "", difficulty?.DifficultyColour ?? Colour.White);
        (ZoneColorA.Value, ZoneColorB.Value, ZoneColorC.Value) = (track.TrackColourA, track.TrackColourB, track.TrackColourC);
        DefinitionLaps.Value = GetLapCountString(track.LapCount);
        if (m_textComponent != null)
        {
            m_textComponent.Content = track.TrackName.Length > 0 ? track.TrackName : track.SceneName;
        }
        if (m_zoneTextComponent != null)
        {
            m_zoneTextComponent.Content = track.ZoneName;
        }
        if (m_trackCreatorTimeTextComponent != null)
        {
            string? time = TrackManager.GetTracksPerRaceModeDefinition(track.TrackType)?.CreatorTime;
            m_trackCreatorTimeTextComponent.Content = string.IsNullOrEmpty(time) ? "" : StringTable.GetString("LABEL_CREATOR_TIME", time);
        }
        if (m_trackMapImage != null)
        {
            m_trackMapImage.Sprite = TrackMaps.Get(track);
        }
    }

    public void Action_OnSelect() => OnSelect();

    public void OnSelect()
    {
        if (!Selected)
        {
            Selected.Assign(true);
            m_selectedMark.OrNull()?.SetActive(true);
            m_callback?.Invoke(this, m_trackDefinition!);
        }
    }

    public void OnDeselect()
    {
        Selected.Assign(false);
        m_selectedMark.OrNull()?.SetActive(false);
    }

    public void SetOverridenLaps(int laps) => OverridenLaps.Value = GetLapCountString(laps);

    /// <summary>Where a track lies, and how hard it is.</summary>
    public static string PlaceOf(TrackDefinition track) => $"{track.ZoneName} · {DifficultyDefinition.Get(track.Difficulty)?.DifficultyName}";

    private static string GetLapCountString(int laps) => StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, laps);
}
