using System.Collections;
using Corvane.Data;
using Corvane.Data.Bundles;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Makes the racers of a race from their templates.</summary>
public sealed class CharacterLoader : ComponentSingleton<CharacterLoader>
{
    /// <summary>The content bundle that holds the racers, the parts of their karts and what drivers say.</summary>
    public const string CharactersAssetBundle = "characters";

    public enum TemplateType { Full, Network, AI, Replay, NetworkLite }

    public bool CharacterLoadingComplete { get; private set; }

    /// <summary>Steps that make one racer for each player of the session and complete them all.</summary>
    public IEnumerator PerformCharacterLoading()
    {
        CharacterLoadingComplete = false;
        yield return AssetManager.Instance!.LoadBundles([CharactersAssetBundle]);
        RaceCharactersManager racers = RaceScene.Racers;
        Session session = RaceScene.Session;
        foreach (SessionPlayer player in session.Players)
        {
            bool isPlayer = player.Index == session.PlayerIndex;
            if (player is { IsHidden: false, Online: true, CharacterId: not 0 } && (isPlayer || player.Role != CharacterRoles.FriendlyDominant))
            {
                LoadedCharacterData loaded = LoadCharacter(player, isPlayer ? OwnTemplate : TemplateFor(player.Role));
                racers.InitialiseCharacter(loaded.SceneObject, player.Index, isPlayer, loaded.CarPartTemplates);
            }
        }
        yield return null;
        yield return ImportAITree.Instance.OrNull()?.WaitForTrees();
        CharacterLoadingComplete = true;
        racers.CharacterLoadingComplete();
        foreach (Character character in racers.Characters)
        {
            RaceScene.Road.UpdateCharacter(character.CharacterSessionIndex);
        }
        QXEventDispatch.GenerateEvent(EventNames.CharacterLoadingComplete);
    }

    /// <summary>Lets go of what racers are made of, unless it is to stay.</summary>
    public static void UnloadCharacters()
    {
        if (AssetManager.Instance.OrNull() is { } assets && assets.IsBundleLoaded(CharactersAssetBundle))
        {
            assets.UnloadBundle(CharactersAssetBundle);
        }
    }

    /// <summary>Makes a racer, and finds the templates for the parts of its kart.</summary>
    public static LoadedCharacterData LoadCharacter(SessionPlayer player, TemplateType type)
    {
        string name = $"s_character_{CharacterDefinition.Get(player.CharacterId)!.Tag}{Suffix(type)}";
        QXOutput.Breadcrumb($"Loading character {name}");
        SceneObject template = name.Asset<SceneObject>().OrNull() ?? throw new InvalidDataException($"There is no racer '{name}'");
        return new LoadedCharacterData(player.CharacterId, Instantiate(template), type, FindCarParts(player, template.GetComponentInChildren<CarPartsPlacer>(true)));
    }

    /// <summary>A computer driver may take the player's place.</summary>
    private static TemplateType OwnTemplate => SessionManager.PlayerIsAI ? TemplateType.AI : TemplateType.Full;

    private static TemplateType TemplateFor(CharacterRoles role) => role switch
    {
        CharacterRoles.OpponentAIDominant or CharacterRoles.OpponentAISupportive or CharacterRoles.NeutralAI or CharacterRoles.FriendlySupportive => TemplateType.AI,
        CharacterRoles.Neutral or CharacterRoles.OpponentSupportive or CharacterRoles.OpponentDominant => TemplateType.Network,
        _ => throw new ArgumentOutOfRangeException(nameof(role), role, "Nobody drives in this role"),
    };

    private static string Suffix(TemplateType type) => type switch
    {
        TemplateType.Network => "_network",
        TemplateType.NetworkLite => "_networklite",
        TemplateType.AI => "_ai",
        _ => "",
    };

    private static Dictionary<CarPartType, Dictionary<string, SceneObject?>> FindCarParts(SessionPlayer player, CarPartsPlacer? placer)
    {
        var templates = new Dictionary<CarPartType, Dictionary<string, SceneObject?>>();
        IReadOnlyDictionary<CarPartType, CarPart> parts = CarPartsManager.CompleteCarParts(player.CharacterId, player.CarParts.Parts);
        foreach (CarPartsPlacer.CarPartPlacement placement in placer.OrNull()?.CarPartPlacements ?? [])
        {
            if (parts.TryGetValue(placement.CarPartType, out CarPart part))
            {
                templates.TryGetOrNew(placement.CarPartType)[placement.Variant] = CarPartsManager.GetCarPartAssetName(part, placement.Variant).Asset<SceneObject>();
            }
        }
        return templates;
    }

    /// <summary>A racer as it was made.</summary>
    /// <param name="CarPartTemplates">For each kind of part its templates by the variant of the place.</param>
    public sealed record LoadedCharacterData(Characters CharacterID, SceneObject SceneObject, TemplateType TemplateType, Dictionary<CarPartType, Dictionary<string, SceneObject?>> CarPartTemplates);
}
