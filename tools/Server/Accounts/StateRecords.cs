/*
 * Looks up records of a player's state by type and, where one is missing, puts a new one into the
 * state, so that callers can read or change the result without a null check. The lookups end in
 * Get, which searches an array and hands a longer one to a setter if nothing fits. Cards goes
 * through it twice, for the owner and then for the stash inside it. So even a lookup meant only
 * for reading can change the state, which StateChange may then find as new; Owns only looks. Copy
 * clones a message.
 */
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>Finds the records of a player's state, and makes those that it lacks.</summary>
internal static class StateRecords
{
    /// <summary>
    /// The lookups by type pass Get the present array, a setter, a test and a maker. The setter is
    /// needed because a longer array is a new object, which has to be assigned to the state.
    /// </summary>
    extension(PlayerState state)
    {
        public Resource Resource(Resources type) => Get(state.Resources, all => state.Resources = all, one => one.Type == type, () => new Resource { Type = type });

        public PlayerCounter Counter(Counters type) => Get(state.Counters, all => state.Counters = all, one => one.Type == type, () => new PlayerCounter { Type = type });

        public PlayerFlag Flag(Flags type) => Get(state.Flags, all => state.Flags = all, one => one.Type == type, () => new PlayerFlag { Type = type });

        public PlayerTimeStamp TimeStamp(TimeStamps type) => Get(state.TimeStamps, all => state.TimeStamps = all, one => one.Type == type, () => new PlayerTimeStamp { Type = type });

        // A place without a chest comes back as an inactive one, not as null, and stays in the
        // array from then on.
        public Chest Chest(ChestOrigin place) =>
            Get(state.Chests, all => state.Chests = all, one => one.Type == place, () => new Chest { Type = place, Status = ChestStatus.Inactive, UnlockedCount = 0, Multiplier = 1 });

        public QuestState Quest(QuestSlot slot) =>
            Get(state.Quests, all => state.Quests = all, one => one.Type == slot, () => new QuestState { Type = slot, Status = QuestStatus.Unlocking, QuestType = QuestType.Progress });

        public FreeGift FreeGift(FreeGiftType type) => Get(state.FreeGifts, all => state.FreeGifts = all, one => one.Type == type, () => new FreeGift { Type = type });

        public PlayerGlimlet Glimlet(Glimlet type) => Get(state.Glimlets, all => state.Glimlets = all, one => one.Type == type, () => new PlayerGlimlet { Type = type });

        public PlayerCharacter Character(Characters type) => Get(state.Characters, all => state.Characters = all, one => one.Type == type, () => new PlayerCharacter { Type = type });

        public ProfileItemState ProfileItem(ProfileItem type) => Get(state.ProfileItems, all => state.ProfileItems = all, one => one.Type == type, () => new ProfileItemState { Type = type });

        public PlayerCarPart CarPart(CarPart type) => Get(state.CarParts, all => state.CarParts = all, one => one.Type == type, () => new PlayerCarPart { Type = type });

        public ProgressionRewardState ProgressionReward(ProgressionReward type) =>
            Get(state.ProgressionRewards, all => state.ProgressionRewards = all, one => one.Type == type, () => new ProgressionRewardState { Type = type });

        /// <summary>The cards of a power-up.</summary>
        public PlayerStash Cards(Glimlet type)
        {
            PlayerGlimlet glimlet = state.Glimlet(type);
            // The glimlet is already part of the state here, so a stash added to it is, too. For a
            // state without glimlets this call adds both records.
            return Stash(glimlet.Stashes, all => glimlet.Stashes = all, GachaCardType.Glimlet);
        }

        /// <summary>A kind of a driver's cards.</summary>
        public PlayerStash Cards(Characters type, GachaCardType kind)
        {
            PlayerCharacter driver = state.Character(type);
            return Stash(driver.Stashes, all => driver.Stashes = all, kind);
        }

        /// <summary>The card of a kart part.</summary>
        public PlayerStash Cards(CarPart type)
        {
            PlayerCarPart part = state.CarPart(type);
            return Stash(part.Stashes, all => part.Stashes = all, GachaCardType.CarPart);
        }

        /// <summary>The cards of a profile item.</summary>
        public PlayerStash Cards(ProfileItem type, GachaCardType kind)
        {
            ProfileItemState item = state.ProfileItem(type);
            return Stash(item.Stashes, all => item.Stashes = all, kind);
        }

        /// <summary>Whether the player has a power-up; its first card brings it to level 1.</summary>
        public bool Owns(Glimlet type) => state.Glimlets?.Any(one => one?.Type == type && one.Stashes?.Any(stash => stash?.Level > 0) == true) == true;

        // Asks without the lookups above, so that the question adds no record. A missing array,
        // record or stash counts as not owned, and so does a stash whose level is 0.
        public bool Owns(ProfileItem type) => state.ProfileItems?.Any(one => one?.Type == type && one.Stashes?.Any(stash => stash?.Level > 0) == true) == true;

        public bool Owns(Characters type) => state.Characters?.Any(one => one?.Type == type && one.Stashes?.Any(stash => stash?.Level > 0) == true) == true;

        public bool Owns(CarPart type) => state.CarParts?.Any(one => one?.Type == type && one.Stashes?.Any(stash => stash?.Level > 0) == true) == true;
    }

    /// <summary>A message of its own with the same content.</summary>
    public static T Copy<T>(this T message) where T : class, EncodableMessage, DecodableMessage
    {
        var copy = (T)Activator.CreateInstance(message.GetType())!;
        // Going through the encoded bytes gives the copy nested records of its own. StateChange
        // relies on that: what it noted must not move when rules change the live state.
        var buffer = new NetworkBuffer(message.encode());
        copy.decodeInto(ref buffer);
        return copy;
    }

    private static PlayerStash Stash(PlayerStash?[]? stashes, Action<PlayerStash?[]> keep, GachaCardType kind) => Get(stashes, keep, one => one.Type == kind, () => new PlayerStash { Type = kind });

    /// <summary>
    /// Takes no lock: two calls at once on the same array could each add a record, and one of them
    /// would be lost.
    /// </summary>
    private static T Get<T>(T?[]? all, Action<T?[]> keep, Predicate<T> isIt, Func<T> make) where T : class
    {
        // Empty slots are skipped but stay in the array. Of several matches the first is taken.
        if (Array.Find(all ?? [], one => one is not null && isIt(one)) is { } found)
        {
            return found;
        }
        T made = make();
        // Without this the caller would change a record that the state does not hold. Three
        // records become four with the new one last; null becomes an array of one.
        keep([.. all ?? [], made]);
        return made;
    }
}
