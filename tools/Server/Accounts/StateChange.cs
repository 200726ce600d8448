using System.Collections;
using System.Reflection;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>
/// Tells the game what has changed in a player's state. Rules simply change the state; what is new in it is found by comparing it with
/// what it was.
/// </summary>
internal sealed class StateChange
{
    /// <summary>Of a game that confirms nothing the oldest updates are forgotten; its next login brings all of them at once.</summary>
    private const int MostUnseen = 200;

    private static readonly (PropertyInfo State, PropertyInfo Delta)[] s_fields =
        [.. typeof(PlayerStateDelta).GetProperties().Where(field => field.CanWrite).Select(field => (typeof(PlayerState).GetProperty(field.Name)!, field))];

    private readonly Account m_account;
    private readonly PlayerState m_before;
    private readonly LastChest? m_lastChest;

    /// <summary>Notes how the account is now.</summary>
    public StateChange(Account account)
    {
        m_account = account;
        // whatever is given from here on counts as new, even if it is the same as the last time
        (m_lastChest, account.State.LastChest) = (account.State.LastChest, null);
        m_before = account.State.Copy();
    }

    /// <summary>Puts the player's state back as it was noted. What the account holds besides changes only once nothing can go wrong any more.</summary>
    public void Undo()
    {
        m_account.State = m_before;
        m_account.State.LastChest = m_lastChest;
    }

    /// <summary>Adds the update that brings the game up to date to those that it has not seen yet; no change makes none.</summary>
    /// <param name="raceId">The race that has brought all this; null for anything else.</param>
    public void Finish(UpdateTypes type, long now, bool evenIfEmpty, string? raceId = null)
    {
        m_account.IsUntouched &= type == UpdateTypes.AccountMaintenance;    // that comes by itself
        PlayerState after = m_account.State;
        PlayerStateDelta added = new(), set = new();
        foreach ((PropertyInfo state, PropertyInfo delta) in s_fields)
        {
            delta.SetValue(set, FindNew(state.GetValue(m_before), state.GetValue(after)));
        }
        CountResources(added, set);
        if (type is UpdateTypes.RaceResultFirst or UpdateTypes.RaceResultSecond or UpdateTypes.RaceResultOther)
        {
            (set.DoubleTrophyRaceRewardCount, set.LastDoubleTrophyRaceRewardTime, set.IsLastTrophyRaceRewardDoubled) =
                (after.DoubleTrophyRaceRewardCount, after.LastDoubleTrophyRaceRewardTime, after.IsLastTrophyRaceRewardDoubled);
        }
        after.LastChest ??= m_lastChest;
        PlayerStateUpdateOperation[] operations =
        [
            .. added.encodedLength() > 0 ? [new PlayerStateUpdateOperation { Operation = UpdateOperations.Inc, Delta = added }] : Array.Empty<PlayerStateUpdateOperation>(),
            .. set.encodedLength() > 0 ? [new PlayerStateUpdateOperation { Operation = UpdateOperations.Set, Delta = set }] : Array.Empty<PlayerStateUpdateOperation>(),
        ];
        if (operations.Length > 0 || evenIfEmpty)
        {
            long time = m_account.LastUpdateTime = Math.Max(now, m_account.LastUpdateTime + 1);
            after.UnseenUpdates = [.. (after.UnseenUpdates ?? []).TakeLast(MostUnseen - 1), new PlayerStateUpdate { UpdateId = $"{m_account.Id:x}.{time:x}", Time = time, UpdateType = type, Updates = operations, ExtraData = raceId is null ? null : new PlayerStateUpdateExtraData { RaceId = raceId } }];
        }
    }

    /// <summary>Prices, gains and trophies travel as differences; level and experience, which belong together, as they are.</summary>
    private void CountResources(PlayerStateDelta added, PlayerStateDelta set)
    {
        if (set.Resources is not { } changed)
        {
            return;
        }
        Resource[] counted = [.. changed.OfType<Resource>().Where(one => one.Type is not (Resources.Level or Resources.XP))
            .Select(one => new Resource { Type = one.Type, Amount = one.Amount - (Array.Find(m_before.Resources ?? [], old => old?.Type == one.Type)?.Amount ?? 0) })
            .Where(one => one.Amount != 0)];
        added.Resources = counted.Length > 0 ? counted : null;
        set.Resources = changed.Any(one => one?.Type is Resources.Level or Resources.XP)
            ? [MarkSet(m_account.State.Resource(Resources.Level).Copy()), MarkSet(m_account.State.Resource(Resources.XP).Copy())] : null;
    }

    /// <summary>What has to be sent of a field; its default for nothing.</summary>
    private static object? FindNew(object? before, object? after)
    {
        if (after is Array { Length: > 0 } all && all.GetValue(0)?.GetType().GetProperty("Type") is { } key)
        {
            var known = ((Array?)before ?? Array.Empty<object>()).OfType<EncodableMessage>().ToDictionary(one => key.GetValue(one)!);
            object[] changed = [.. all.OfType<EncodableMessage>().Where(one => !IsSame(known.GetValueOrDefault(key.GetValue(one)!), one)).Select(Mark)];
            if (changed.Length == 0)
            {
                return null;
            }
            var result = Array.CreateInstance(all.GetType().GetElementType()!, changed.Length);
            changed.CopyTo(result, 0);
            return result;
        }
        return IsSame(before, after) ? null : after is EncodableMessage message ? Mark(message) : after;
    }

    private static bool IsSame(object? one, object? other) => (one, other) switch
    {
        (EncodableMessage first, EncodableMessage second) => first.encode().AsSpan().SequenceEqual(second.encode()),
        (IList first, IList second) => first.Count == second.Count && first.Cast<object?>().Zip(second.Cast<object?>()).All(pair => IsSame(pair.First, pair.Second)),
        _ => Equals(one, other),
    };

    private static object Mark(EncodableMessage message)
    {
        var copy = (EncodableMessage)Activator.CreateInstance(message.GetType())!;
        var buffer = new NetworkBuffer(message.encode());
        ((DecodableMessage)copy).decodeInto(ref buffer);
        return MarkSet(copy);
    }

    /// <summary>A zero counts only with its flag.</summary>
    private static T MarkSet<T>(T message) where T : notnull
    {
        foreach (PropertyInfo field in message.GetType().GetProperties())
        {
            if (field.PropertyType == typeof(bool) && field.Name.EndsWith("IsSet", StringComparison.Ordinal))
            {
                field.SetValue(message, true);
            }
            else if (field.GetValue(message) is EncodableMessage part)
            {
                MarkSet(part);
            }
            else if (field.GetValue(message) is IEnumerable parts and not string)
            {
                parts.OfType<EncodableMessage>().ToList().ForEach(one => MarkSet(one));
            }
        }
        return message;
    }
}
