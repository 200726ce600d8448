using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.LiveEvents;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Progress;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.News;

/// <summary>A line of the news: what has happened, its picture, and what to do with it.</summary>
public sealed class ViewNewsEntry : ViewBase<ViewNewsEntryParameters>
{
    private const float Pale = 0.7f;

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Hint { get; } = new("");

    public Bindable<Sprite?> Picture { get; } = new();

    public Bindable<bool> IsUnread { get; } = new();

    /// <summary>The page leads to this one.</summary>
    public Bindable<bool> IsChosen { get; } = new();

    /// <summary>What the player knows already is paler.</summary>
    public Bindable<float> Alpha { get; } = new(1);

    /// <summary>Lets the page lead to this one, or to another.</summary>
    public void Choose(bool isChosen)
    {
        IsChosen.Value = isChosen;
        Alpha.Value = isChosen || IsUnread ? 1 : Pale;
    }

    protected override void OnSetup(ViewNewsEntryParameters parameters)
    {
        NewsEntry entry = parameters.Entry;
        (string name, Sprite? picture) = LookOf(entry.Category, entry.Payloads[^1]);
        string hint = "";
        if (entry.Category == ClientNotificationCategory.EventRewards)
        {
            (name, hint) = DescribePrizes(entry.Payloads);
        }
        bool areSeveral = entry.Payloads.Count > 1
            && entry.Category is ClientNotificationCategory.NewDrivers or ClientNotificationCategory.NewGlimlets or ClientNotificationCategory.NewCarParts or ClientNotificationCategory.NewProfileItems or ClientNotificationCategory.NewMissions
                or ClientNotificationCategory.QuestCompleted;
        Title.Value = areSeveral ? StringTable.GetString($"NEWS_{entry.Category}_MANY", entry.Payloads.Count) : StringTable.GetString($"NEWS_{entry.Category}", name);
        (Hint.Value, Picture.Value) = (StringTable.GetString($"NEWS_{entry.Category}_HINT", hint), picture);
        IsUnread.Value = parameters.IsUnread;
        Choose(IsChosen);
    }

    /// <summary>What a thing is called, and how it looks.</summary>
    private static (string Name, Sprite? Picture) LookOf(ClientNotificationCategory category, int payload)
    {
        switch (category)
        {
            case ClientNotificationCategory.NewDrivers:
                return (CharacterDefinition.Get((Characters)payload)?.Name ?? "", DriverPortraits.GetFace((Characters)payload));
            case ClientNotificationCategory.NewGlimlets:
                return (GlimletDefinition.Get((Glimlet)payload)?.Name ?? "", GlimletDefinition.Get((Glimlet)payload)?.Icon);
            case ClientNotificationCategory.NewCarParts:
                return CarPartDefinition.Get((CarPart)payload) is { } part ? (part.Name, CarPartPictures.Get(part)) : ("", null);
            case ClientNotificationCategory.NewProfileItems:
                IProfileItemDefinition? item = ProfileItemDefinition.Get((ProfileItem)payload);
                return (StringTable.GetString(item?.Name ?? 0), item?.Picture.Asset<Sprite>());
            case ClientNotificationCategory.NewMissions:
                return ("", Load("icon_quests"));
            case ClientNotificationCategory.StoreEvents:
                return (StringTable.GetString(EventDefinition.Get((Tarvo.Enums.Events)payload)?.NameID ?? 0), Load("icon_store"));
            case ClientNotificationCategory.EventStarted:
                EventDefinition? begun = EventDefinition.Get((Tarvo.Enums.Events)payload);
                return (StringTable.GetString(begun?.NameID ?? 0), begun is { AssetBundleLoaded: true } ? begun.HeaderImage : Load("icon_events"));      // its own has gone with the event
            case ClientNotificationCategory.QuestCompleted:
                return (QuestDefinition.Get((Tarvo.Enums.Quests)payload)?.Name ?? "", Load("chest_quest"));
            case ClientNotificationCategory.DailyFreeGiftAvailable:
                return ("", Load("chest_free"));
            case ClientNotificationCategory.EventRewards:
                return ("", FindPrize(payload).Prize?.ClosedContainerSprite);
            case ClientNotificationCategory.TierUp:
                return (TierDefinition.Get((Tiers)payload)?.TitleString ?? "", TierDefinition.Get((Tiers)payload)?.TierBadgeWreath);
            default:
                return (payload.ToString(System.Globalization.CultureInfo.CurrentCulture), Load(category == ClientNotificationCategory.SeasonPrestigeEarned ? "resource_prestige" : "chest_season"));
        }

        static Sprite? Load(string sprite) => Engine.Resources.Load<Sprite>(sprite);
    }

    /// <summary>The events that have brought something, and what.</summary>
    private static (string Events, string Prizes) DescribePrizes(IReadOnlyList<int> rewardIds)
    {
        (EventDefinition? From, StoreBundleDefinition? Prize)[] all = [.. rewardIds.Select(FindPrize)];
        return (Join(all.Select(one => StringTable.GetString(one.From?.NameID ?? 0)).Distinct()),
            Join(all.Select(one => one.Prize?.Name ?? "").CountBy(name => name).Select(one => one.Value > 1 ? $"{one.Value} × {one.Key}" : one.Key)));

        static string Join(IEnumerable<string> names) => string.Join(" · ", names);
    }

    /// <summary>What a step of an event has brought. Below 0: something else than what it usually brings.</summary>
    private static (EventDefinition? From, StoreBundleDefinition? Prize) FindPrize(int rewardId) => (
        from happened in EventDefinition.GetAll()
        from effect in happened.AllEventEffects
        from step in RewardScheduleDefinition.Get(effect.RewardSchedule)
        where step.RewardId == Math.Abs(rewardId)
        select (happened, StoreBundleDefinition.Get(rewardId < 0 ? step.RewardFallback : step.Reward))).FirstOrDefault();
}
