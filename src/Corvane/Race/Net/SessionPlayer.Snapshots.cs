using Corvane.Data;
using Corvane.Data.Racing;
using Corvane.Race.Track;
using RaceServerAPI;

namespace Corvane.Race.Net;

public sealed partial class SessionPlayer
{
    /// <summary>Offsets from the middle of a lane travel in lane halves.</summary>
    private const float RibbonScale = 1.5f;

    /// <summary>Fields with these values were left out.</summary>
    private static readonly PlayerSnapshot s_defaultSnapshot = new();

    private readonly PlayerSnapshot m_cachedSnapshot = new();

    /// <summary>Comes with every state of the racer that the server sends.</summary>
    public event Action<SnapshotData>? UpdatePlayerFromSnapshot;

    /// <summary>Asked for the racer's state when the server wants to know it.</summary>
    public event Func<SnapshotData>? RequestPlayerSnapshot;

    public bool CanRequestSnapshot => RequestPlayerSnapshot is not null;

    private static RaceDataDefinition.QuantiseSettings Quantise => GameDefinitionsLoader.RaceSettings.Quantise;

    /// <summary>Fills a record with the racer's state.</summary>
    public void RequestSnapshot(PlayerSnapshot target)
    {
        if (RequestPlayerSnapshot is null)
        {
            return;
        }
        SnapshotData state = RequestPlayerSnapshot();
        (target.Time, target.PlayerIndex, target.SegmentIndex) = (state.TimeStamp, Index, state.PieceIndex);
        target.Steering = Quantise.Steering.Quantise(state.Steering);
        target.Rotation = Quantise.Rotation.Quantise(TrackHeading.Of(state.Rotation, state.PieceIndex, state.SplineDistance));
        target.SegmentOffset = Quantise.SplineDistance.Quantise(state.SplineDistance);
        target.RibbonOffset = Quantise.RibbonOffset.Quantise(state.RibbonOffset / RibbonScale);
        target.Speed = Quantise.Speed.Quantise(state.Speed);
    }

    /// <summary>Takes a state of the racer from the server. What it leaves out is as it was before.</summary>
    public void UpdateCharacter(PlayerSnapshot snapshot)
    {
        PlayerSnapshot cache = m_cachedSnapshot, none = s_defaultSnapshot;
        cache.Rotation = snapshot.Rotation == none.Rotation ? cache.Rotation : snapshot.Rotation;
        cache.Steering = snapshot.Steering == none.Steering ? cache.Steering : snapshot.Steering;
        cache.Speed = snapshot.Speed == none.Speed ? cache.Speed : snapshot.Speed;
        cache.SegmentIndex = snapshot.SegmentIndex == none.SegmentIndex ? cache.SegmentIndex : snapshot.SegmentIndex;
        cache.SegmentOffset = snapshot.SegmentOffset == none.SegmentOffset ? cache.SegmentOffset : snapshot.SegmentOffset;
        cache.RibbonOffset = snapshot.RibbonOffset == none.RibbonOffset ? cache.RibbonOffset : snapshot.RibbonOffset;
        if (UpdatePlayerFromSnapshot is null)
        {
            return;
        }
        float distance = Quantise.SplineDistance.Dequantise(cache.SegmentOffset);
        float ribbon = Quantise.RibbonOffset.Dequantise(cache.RibbonOffset) * RibbonScale;
        Quaternion rotation = TrackHeading.ToWorld(Quantise.Rotation.Dequantise(cache.Rotation), cache.SegmentIndex, distance, ribbon, out Vector3 position);
        UpdatePlayerFromSnapshot(new SnapshotData(
            snapshot.Time, position, rotation, Quantise.Steering.Dequantise(cache.Steering), Quantise.Speed.Dequantise(cache.Speed), cache.SegmentIndex, distance, ribbon));
    }
}
