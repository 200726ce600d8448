using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.ProfileLoadout;

namespace Corvane.Backend.Player;

/// <summary>How a player has dressed the banner; 0 stands for nothing.</summary>
public sealed class ProfileLoadoutState : StateValueContainer<Record>
{
    public ProfileLoadoutState(Record? record = null)
    {
        if (record is not null)
        {
            IngestUpdate(record, UpdateOperations.Set, reverse: false);
        }
    }

    public ProfileItem Title { get; set; }

    public ProfileItem Frame { get; set; }

    public ProfileItem FrameColour { get; set; }

    public ProfileItem Pattern { get; set; }

    public ProfileItem PatternColour { get; set; }

    /// <summary>A badge for each place, and the tier in which it is shown there.</summary>
    public ProfileItem[] Badges { get; set; } = [];

    public ProfileBadgeTier[] BadgeTiers { get; set; } = [];

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        if (!operation.Sets(reverse))
        {
            return;
        }
        Title = record.Title;
        if (record.Badges is { } badges)
        {
            Badges = [.. badges.Select(badge => badge?.Badge ?? 0)];
            BadgeTiers = [.. badges.Select(badge => badge?.Tier ?? 0)];
        }
        if (record.Frame is { } frame)
        {
            (Frame, FrameColour) = (frame.Frame, frame.Colour);
        }
        if (record.Pattern is { } pattern)
        {
            (Pattern, PatternColour) = (pattern.Pattern, pattern.Colour);
        }
    }

    public override Record ToRecord() => new()
    {
        Title = Title,
        Badges = [.. Badges.Zip(BadgeTiers, (badge, tier) => new BadgeLoadout { Badge = badge, Tier = tier })],
        Frame = new FrameLoadout { Frame = Frame, Colour = FrameColour },
        Pattern = new PatternLoadout { Pattern = Pattern, Colour = PatternColour },
    };
}
