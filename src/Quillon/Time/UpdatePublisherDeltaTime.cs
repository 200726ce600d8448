/*
 * Feeds each subscription the engine's delta for its chosen kind of time, once per update of the
 * base class; the base's UpdateInfo turns these into evenly spaced calls.
 */
namespace Quillon;

/// <summary>Calls subscribers by the engine's clock.</summary>
public sealed class UpdatePublisherDeltaTime : UpdatePublisher<UpdatePublisherDeltaTime.UpdateType>
{
    public enum UpdateType { DeltaTime, SmoothDeltaTime, UnscaledDeltaTime }

    protected override void AdvanceUpdateInfo(UpdateType updateType, UpdateInfo updateInfo) => updateInfo.OnUpdate(updateType switch
    {
        UpdateType.SmoothDeltaTime => Engine.Time.SmoothDelta,
        UpdateType.UnscaledDeltaTime => Engine.Time.UnscaledDelta,
        _ => Engine.Time.Delta,
    });
}
