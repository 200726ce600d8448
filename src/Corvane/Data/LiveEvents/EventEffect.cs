using Tarvo.Enums;

namespace Corvane.Data.LiveEvents;

/// <summary>Something that an event does while it runs.</summary>
public sealed class EventEffect(Events eventType, ClientDataApi.EventEffect record)
{
    public Events EventType => eventType;

    /// <summary>The players for whom it counts; 0 for all.</summary>
    public Segments Segment => record.Segment;

    public EventEffectTypes Type => record.EventEffectType;

    /// <summary>The section of the store that it shows or hides.</summary>
    public string StoreLayoutId => record.StoreLayout ?? "";

    /// <summary>The row of rewards that it opens.</summary>
    public int RewardSchedule => record.RewardSchedule;

    public GameplayModifier GameplayModifier => record.GameplayModifier;

    /// <summary>The name of a sprite.</summary>
    public string IconSprite => record.IconSprite ?? "";

    public Strings TextFormat => record.TextFormat;

    /// <summary>The name of the asset that tells what is collected.</summary>
    public string Config => record.Config ?? "";
}
