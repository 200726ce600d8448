using Corvane.Data.Courses;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>Shows one course that a league opens, or nothing.</summary>
public sealed class ViewNewTrack : Component
{
    public Bindable<bool> IsShown { get; } = new();

    public Bindable<Sprite?> Map { get; } = new();

    public Bindable<string> TrackName { get; } = new("");

    public void Show(TrackDefinition? track)
    {
        IsShown.Value = track is not null;
        if (track is not null)
        {
            (Map.Value, TrackName.Value) = (TrackMaps.Get(track), track.TrackName);
        }
    }
}
