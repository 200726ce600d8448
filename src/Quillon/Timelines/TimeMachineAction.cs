namespace Quillon;

public enum TimeMachineAction
{
    /// <summary>Only names a place.</summary>
    Marker,
    JumpToTime,
    JumpToMarker,

    /// <summary>Goes to the end of the clip with the same label.</summary>
    JumpToEnd,

    /// <summary>Notes that its condition was met; the timeline plays on.</summary>
    Pause,
}
