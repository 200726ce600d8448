using System.Collections;
using Corvane.Data;
using Corvane.Race.Net;

namespace Corvane.Race.Simulation;

/// <summary>Makes the racers of a race from their templates.</summary>
public sealed class CharacterLoader : ComponentSingleton<CharacterLoader>
{
    public bool CharacterLoadingComplete { get; private set; }

    /// <summary>Steps that make one racer for each player of the session and complete them all.</summary>
    public IEnumerator PerformCharacterLoading()
    {
        CharacterLoadingComplete = false;
        RaceCharactersManager racers = RaceCharactersManager.Instance!;
        foreach (SessionPlayer player in SessionManager.CurrentSession!.Players)
        {
            if (player.IsHidden || !player.Online || player.CharacterId == 0)
            {
                continue;
            }
            bool isPlayer = player.Index == SessionManager.CurrentSession.PlayerIndex;
            racers.InitialiseCharacter(LoadCharacter(player, isPlayer), player.Index, isPlayer);
        }
        yield return null;
        CharacterLoadingComplete = true;
        racers.CharacterLoadingComplete();
        foreach (Character character in racers.Characters)
        {
            RaceWorldInformation.Instance!.UpdateCharacter(character.CharacterSessionIndex);
        }
        QXEventDispatch.GenerateEvent("CharacterLoadingComplete");
    }

    private static SceneObject LoadCharacter(SessionPlayer player, bool isPlayer)
    {
        string form = isPlayer && !SessionManager.PlayerIsAI ? "" : player.IsLocal ? "_ai" : "_network";
        string template = $"s_character_{CharacterDefinition.Get(player.CharacterId)!.Tag}{form}";
        QXOutput.Breadcrumb($"Loading character {template}");
        return Instantiate(Resources.Load<SceneObject>(template) ?? throw new InvalidDataException($"There is no racer '{template}'"));
    }
}
