using System.Reflection;
using System.Text.RegularExpressions;
using Corvane.App;
using Corvane.Input.Modifiers;
using Corvane.Race.Ai;
using Corvane.Race.Net;

namespace Corvane.Tests;

/// <summary>What nothing reaches is dead. It is wired up, removed, or stands in one of the lists with the reason for which it waits; what is reached again leaves its list.</summary>
public sealed partial class ReachTests
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>What nothing leads to, by the reason why it stays.</summary>
    private static readonly Dictionary<string, string[]> s_ready = new()
    {
        ["pieces of the kit and of lists that no page needs at present"] =
        [
            "AnimatorSpeedSetter", "EngineRandomUtils", "GUISortingLayerManager", "GeneralFeedbackMessageHandler",
            "PlayerLevelDefinitionView", "QXEnumSelector", "QXHorizontalRecyclingScrollRect", "QXPips", "QXPipsElement", "QXRecyclingHolder",
            "QXRecyclingScrollRect", "QXRecyclingScrollRectElement", "QXScrollRefreshWidget",
            "QXVerticalRecyclingScrollRect", "ResourceWithDeltaView", "UILinkHandler", "UISetResourceInfo",
            "ViewRarityDefinition", "ViewRarityDefinitionParameters",
        ],
        ["pages, dialogs and views that no scene holds yet"] =
        [
            "BadgeSelectionDialog", "BadgeSelectionDialogParameters", "CharacterInfoDialog", "CharacterInfoDialogParameters",
            "DialogGeneralTextInput", "DialogGeneralTextInputParameters", "FriendsTab", "NewContentPromotionDialog", "OpenLegalLinks",
            "RankDetailsDialog", "RankDetailsDialogParameters", "RateUsDialog", "RatingDialogParameters", "UpgradeDialog",
            "UpgradeDialogParameters", "ViewCarPartDefinition", "ViewCarPartDefinitionParameters", "ViewCarPartState", "ViewCounterStat",
            "ViewCounterStatParameters",
        ],
        ["marks for the objects of events whose content brings several of a kind; so far each brings one, which is found by its name"] =
        [
            "EventInstanceBannerItem", "EventInstanceInterstitialItem", "EventItem", "NamedEventItem", "StoreEntryItem", "StoreHeaderItem",
        ],
        ["pieces for courses that none has yet"] =
        [
            "CharacterDashpadListener", "InputForceTrigger", "InputLimitTrigger", "JsonUtil", "KnotReference", "KnotTrackTypeExtensions",
            "LaneRunnerNew", "PowerUpRansom", "RaceIntroSpawnSlot", "TriggerCharacterFilter", "UVScroller",
        ],
        ["counting by messages, which nobody publishes yet"] = ["AnalyticsEventMessageExchange", "AnalyticsServiceBase"],
        ["tools for servers, devices and texts of another kind"] =
        [
            "BuildTime", "GateKeeperCommunicator", "GateKeeperResponse", "InputDebounce", "NetworkMessageUtils", "OptionallyLocalisedString",
            "PayloadNetworkMessage",
        ],
    };

    /// <summary>Events that are told for whoever wants to know, and that nobody wants to know yet.</summary>
    private static readonly string[] s_unheard =
    [
        "ClientSettingsLoaded", "HideCursor", "HideHomePage", "IngestingFreeGiftsUpdate", "OnDismissNewContentAnnouncement",
        "OnFallbackTrackChanged", "OnGameSceneLoadingFinished", "OnGameSceneUnloadingFinished", "OnMatchMakingCompleted", "OnMatchMakingStarted",
        "OnMatchMakingStopped", "OnPlayerNameChanged", "OnQuestsExpanded", "OnQuestsRetracted", "OnScoringStatSet",
        "OnSynchronisedServerTime", "OnTierChanged", "PlayerSeasonStateUpdated", "PlayersAgeSet", "ShowCursor",
    ];

    /// <summary>Events that somebody waits for, and that come with something that is not there yet.</summary>
    private static readonly string[] s_unraised =
    [
        "GlobalBlockUIUserInteraction", "OnGoToStore", "OnPowerUpButtonPressed", "ReverseControlsBegin",
        "ReverseControlsEnd", "ShowEventCompleted", "TutorialGestureComplete",
    ];

    [Fact]
    public void The_games_start_or_its_content_leads_to_every_type()
    {
        HashSet<Type> reached = ReachedBy(FilesOf(Paths.Shipped, ".xml", ".json"));
        Compare(s_ready.Values.SelectMany(names => names), AllTypes().Where(type => !reached.Contains(type)).Select(NameOf), "Nothing leads to");
    }

    /// <summary>So that whatever one meets in the other folders of the interface is in use.</summary>
    [Fact]
    public void Pieces_that_only_galleries_show_stand_in_a_folder_of_their_own()
    {
        const string Ui = "src/Corvane/Ui", Spare = Ui + "/Spare";
        string root = Path.Combine(Paths.Shipped, "../..");
        HashSet<Type> used = ReachedBy(FilesOf(Paths.Shipped, file => Path.GetExtension(file) is ".xml" or ".json" && !Path.GetFileName(file).StartsWith("s_kit", StringComparison.Ordinal)));
        ILookup<string, bool> inUse = AllTypes().ToLookup(NameOf, used.Contains);
        string[] wrong = [.. Directory.EnumerateFiles(Path.Combine(root, Ui), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .Select(file => (File: file, IsSpare: file.StartsWith(Spare, StringComparison.Ordinal), InUse: inUse[Path.GetFileName(file).Split('.')[0]]))
            .Where(file => file.InUse.Any() && file.InUse.Contains(true) == file.IsSpare)
            .Select(file => file.IsSpare
                ? $"A page uses this again: git mv {file.File} {file.File.Replace(Spare, Ui, StringComparison.Ordinal)}"
                : $"No page uses this any more: git mv {file.File} {file.File.Replace(Ui, Spare, StringComparison.Ordinal)}")];
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Every_named_event_is_raised_and_heard()
    {
        string source = Path.Combine(Paths.Shipped, "../../src/Corvane");
        string[] files = [.. FilesOf(source, file => file.EndsWith(".cs", StringComparison.Ordinal) && !file.EndsWith("EventNames.cs", StringComparison.Ordinal))];
        HashSet<string> raised = [.. files.SelectMany(text => Raised().Matches(text)).Select(call => call.Groups[1].Value)];
        HashSet<string> heard = [.. files.SelectMany(text => Handler().Matches(text)).Select(handler => handler.Groups[1].Value)];
        // scenes raise some; a name may be put together, or be handed on before it is raised
        HashSet<string> spoken = [.. raised, .. WordsOf(FilesOf(Paths.Shipped, ".xml", ".json")), .. Enum.GetNames<Session.GameStateType>().Select(state => "OnEnter" + state),
            .. files.SelectMany(text => Quoted().Matches(text).Select(name => name.Groups[1].Value).Where(name => !text.Contains("Event_" + name, StringComparison.Ordinal)))];
        Compare(s_unheard, raised.Except(heard), "Nobody hears");
        Compare(s_unraised, heard.Except(spoken), "Nobody raises");
    }

    private static void Compare(IEnumerable<string> listed, IEnumerable<string> found, string what)
    {
        string[] known = [.. listed.Distinct()], now = [.. found.Distinct()];
        string lines = string.Join('\n', now.Except(known).Order(StringComparer.Ordinal).Select(name => $"{what} {name}: use it, remove it, or list it here with the reason why it stays.")
            .Concat(known.Except(now).Order(StringComparer.Ordinal).Select(name => $"{name} is in use, or gone: take it off its list.")));
        Assert.True(lines.Length == 0, lines);
    }

    private static IEnumerable<Type> AllTypes() => typeof(Game).Assembly.GetTypes().Where(type => type.DeclaringType is null && !type.Name.Contains('<') && HasCode(type));

    private static string NameOf(Type type) => type.Name.Split('`')[0];

    /// <summary>What the program's entry, or a word of this content, leads to.</summary>
    private static HashSet<Type> ReachedBy(IEnumerable<string> content)
    {
        HashSet<string> named = [.. WordsOf(content)];
        var reached = new HashSet<Type>(AllTypes().Where(type => named.Contains(NameOf(type)) || type == type.Assembly.EntryPoint!.DeclaringType || IsPiece(type)));
        var open = new Queue<Type>(reached);
        while (open.TryDequeue(out Type? user))
        {
            foreach (Type used in WithNested(user).SelectMany(TypeUse.Of).Select(Plain).Where(used => used.Assembly == user.Assembly && reached.Add(used)))
            {
                open.Enqueue(used);
            }
        }
        return reached;
    }

    /// <summary>Constants leave no trace in what uses them.</summary>
    private static bool HasCode(Type type) => !type.IsEnum && !type.IsAssignableTo(typeof(Attribute))
        && WithNested(type).Any(part => part.GetMembers(Own).Any(member => member is not Type and not FieldInfo { IsLiteral: true }));

    /// <summary>Content puts these together as it needs them, so that one may have no use for a while.</summary>
    private static bool IsPiece(Type type) => type.IsAssignableTo(typeof(Behaviour_Base)) || type.IsAssignableTo(typeof(InputModifier)) || type.Namespace == "Corvane.Ui.Binding";

    private static Type Plain(Type type)
    {
        type = TypeUse.Outermost(type);
        return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }

    private static IEnumerable<Type> WithNested(Type type) => type.GetNestedTypes(Own).SelectMany(WithNested).Prepend(type);

    private static IEnumerable<string> WordsOf(IEnumerable<string> content) => content.SelectMany(text => Word().Matches(text)).Select(word => word.Value);

    private static IEnumerable<string> FilesOf(string folder, params string[] endings) => FilesOf(folder, file => endings.Contains(Path.GetExtension(file)));

    private static IEnumerable<string> FilesOf(string folder, Func<string, bool> isWanted) =>
        Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Where(isWanted).Select(File.ReadAllText);

    [GeneratedRegex(@"[A-Za-z]\w+")]
    private static partial Regex Word();

    [GeneratedRegex(@"GenerateEvent(?:<[^>]*>)?\(\s*(?:""|EventNames\.)(\w+)")]
    private static partial Regex Raised();

    [GeneratedRegex(@"\bvoid Event_(\w+)\(")]
    private static partial Regex Handler();

    [GeneratedRegex(@"(?:""|EventNames\.)(\w+)""?")]
    private static partial Regex Quoted();
}
