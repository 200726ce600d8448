using Corvane.Data.Courses;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The card of a track: its name, where it lies, how hard it is, and how it runs. It can be picked.</summary>
public sealed class TrackDataView : Component
{
    private readonly Text? m_textComponent;
    private readonly Text? m_zoneTextComponent;
    private readonly Image? m_trackMapImage;
    private readonly SceneObject? m_selectedMark;
    private TrackDefinition? m_trackDefinition;
    private Action<TrackDataView, TrackDefinition>? m_callback;

    /// <summary>Whether the card is the chosen one.</summary>
    public Observable<bool> Selected { get; } = new();

    public void SetUp(TrackDefinition? track, Action<TrackDataView, TrackDefinition>? selectionCallback)
    {
        if (track is null)
        {
            return;
        }
        (m_trackDefinition, m_callback) = (track, selectionCallback);
        string zone = track.Record.Zone.GetString();
        if (m_textComponent != null)
        {
            m_textComponent.Content = Text("TRACK_" + zone);
        }
        if (m_zoneTextComponent != null)
        {
            m_zoneTextComponent.Content = $"{Text("ZONE_" + zone)} · {Text("DIFFICULTY_" + track.Record.Difficulty.GetString())}";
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

    private static string Text(string id) => StringTable.GetString(StringTable.GetStringID(id));
}
