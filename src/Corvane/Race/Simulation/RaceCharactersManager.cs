using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race.Net;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Knows the racers of a race. The other files keep their order, and stop the race and let it go on.</summary>
[ExecutionOrder(FrameOrder.Standings)]
public sealed partial class RaceCharactersManager : ComponentSingleton<RaceCharactersManager>
{
    /// <summary>Within the first second the order of those who start side by side changes by a hair.</summary>
    private const long GridMilliseconds = 1000;

    private readonly List<Character> m_characters = [];
    private readonly List<Character> m_participants = [];
    private readonly Dictionary<Team, List<Characters>> m_characterTeams = [];
    private readonly List<CharacterBase> m_ssoaCharacters = [];
    private readonly Comparison<CharacterBase> m_byDistanceToBase;
    private RaceCollisionType m_collisionType;
    private Character? m_ssoaBaseCharacter;

    public RaceCharactersManager() => m_byDistanceToBase = (a, b) => DistanceToBaseSquared(a).CompareTo(DistanceToBaseSquared(b));

    /// <summary>The player's racer, or null before it is there.</summary>
    public Character? Player { get; private set; }

    /// <summary>All racers in the order in which they were made.</summary>
    public IReadOnlyList<Character> Characters => m_characters;

    /// <summary>Those who race, in the same order.</summary>
    public IReadOnlyList<Character> Participants => m_participants;

    /// <summary>Takes a racer in that was made from its template.</summary>
    public Character InitialiseCharacter(SceneObject sceneObject, int index, bool isPlayer, Dictionary<CarPartType, Dictionary<string, SceneObject?>> carPartTemplates)
    {
        sceneObject.Transform.SetParent(Transform);
        Character character = sceneObject.GetComponentInChildren<Character>(true)!;
        character.Setup(index, sceneObject.GetComponentInChildren<ControllerCharacter>(true)!, sceneObject.GetComponentInChildren<ControllerNetworkFeedback>(true), m_ssoaCharacters, carPartTemplates);
        m_characters.Add(character);
        if (character.SessionPlayer is { IsParticipant: true })
        {
            m_participants.Add(character);
        }
        Player = isPlayer ? character : Player;
        return character;
    }

    /// <summary>All racers exist: completes each of them with what it gains from its team-mates and what is special about the race.</summary>
    public void CharacterLoadingComplete()
    {
        CollectTeams();
        foreach (Character character in m_characters)
        {
            (CharactersManager.SynergyLevel level, SynergyTeam team) = CharactersManager.GetSynergyForLoadout(m_characterTeams[character.SessionPlayer!.TeamID]);
            bool belongs = CharactersManager.SynergyTeamContainsCharacter(team, character.CharacterID);
            character.Initialise(belongs ? level : CharactersManager.SynergyLevel.None, team, ModifiersOf(character), m_collisionType);
            m_ssoaCharacters.Add(character);
            m_ssoaBaseCharacter = character.IsFriendlyDominant ? character : m_ssoaBaseCharacter;
        }
        ResetOrder();
    }

    public Character? GetCharacterFromSessionIndex(int index)
    {
        foreach (Character character in m_characters)
        {
            if (character.CharacterSessionIndex == index)
            {
                return character;
            }
        }
        return null;
    }

    /// <summary>The leader of a team, or null; of several the player's own racer.</summary>
    public Character? GetDominantPlayerForTeam(Team team)
    {
        Character? leader = null;
        foreach (Character character in m_characters)
        {
            // not "is null": a racer that was destroyed leads nobody
            if (character.IsDominant && character.SessionPlayer!.TeamID == team && (leader == null || character.IsLocalPlayer))
            {
                leader = character;
            }
        }
        return leader;
    }

    /// <summary>A racer by its team and its place in it, or null.</summary>
    public Character? GetCharacterFromTeamAndIndex(Team team, int teammateIndex) =>
        m_characters.Find(character => character.SessionPlayer!.TeamID == team && character.SessionPlayer.IndexInTeam == teammateIndex);

    /// <summary>The first racer of a team whose driver has a profile, or null.</summary>
    public Character? GetCharacterOfProfileAndTeam(CharacterProfile profile, Team team) =>
        m_characters.Find(character => character.Params.Profile == profile && character.SessionPlayer!.TeamID == team);

    /// <summary>Takes from the racers what this device does not show, also where it is not seen yet.</summary>
    public void RemoveUnsupportedSceneObjects()
    {
        List<SceneObjectDestroyer> parts = [];
        GetComponentsInChildren(true, parts);
        parts.ForEach(part => part.Evaluate());
    }

    public static bool IsDominantTeamMember(Character character, Team team) => character.IsDominant && character.SessionPlayer!.TeamID == team;

    protected override void Awake()
    {
        base.Awake();
        ClientSettingsManager settings = ProcessManager.GetSystem<ClientSettingsManager>()!;
        m_collisionType = (RaceCollisionType)settings.GetSettingAsInt(ClientSettingsGroupTypes.Features, ClientSettingsTypes.RaceCollisionType);
        QXEventDispatch.RegisterInterest(EventNames.OnGamePause, this);
        QXEventDispatch.RegisterInterest(EventNames.OnFinishedRaceCountdown, this);
    }

    /// <summary>The next scene must start neither frozen nor silent, whatever this race was stopped for.</summary>
    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        AudioListener.Paused = false;
        TimeScaler.UnfreezeGame();
        base.OnDestroy();
    }

    protected override void LateUpdate()
    {
        if (RaceScene.Session is { IsRunning: true } session && m_participantDistances.Count > 0)
        {
            AvoidSameSpace();
            UpdateOrder(session);
            CheckOvertaking(session.PlayerIndex, session.RunningTimeMilliseconds > GridMilliseconds);
        }
    }

    /// <summary>The player's racer is shown where it is; the others make way, those near it before those further off.</summary>
    private void AvoidSameSpace()
    {
        if (m_collisionType != RaceCollisionType.SSOA || m_ssoaBaseCharacter == null)
        {
            return;
        }
        m_ssoaCharacters.Sort(m_byDistanceToBase);
        for (int i = 0; i < m_ssoaCharacters.Count; i++)
        {
            m_ssoaCharacters[i].UpdateSameSpaceObjectAvoidanceTM(i);
        }
    }

    private float DistanceToBaseSquared(CharacterBase character) =>
        character == m_ssoaBaseCharacter ? -1 : Vector3.DistanceSquared(character.CurrentPosition, m_ssoaBaseCharacter!.CurrentPosition);

    private static List<CharacterBase.Modifier> ModifiersOf(Character character)
    {
        RaceManager race = RaceScene.Rules;
        List<CharacterBase.Modifier> modifiers = [];
        Add(CharacterBase.Modifier.SlipstreamMayhemLeader, race.IsGameplayModifierActive(GameplayModifier.SlipstreamMayhem) && character.SessionPlayer!.TeamID == Team.TeamSlipstreamMayhem);
        Add(CharacterBase.Modifier.GrimbotBlastLeader, race.IsGameplayModifierActive(GameplayModifier.GrimbotBlast) && character.IsDominant);
        Add(CharacterBase.Modifier.TimeTrialParticipant, race.RaceMode == RaceMode.TimeTrial1P);
        Add(CharacterBase.Modifier.CollectablesLeader, race.IsGameplayModifierActive(GameplayModifier.Collectables) && character.IsFriendlyDominant);
        return modifiers;

        void Add(CharacterBase.Modifier modifier, bool applies)
        {
            if (applies)
            {
                modifiers.Add(modifier);
            }
        }
    }

    /// <summary>Lists the drivers of each team, and counts how well the player's go together.</summary>
    private void CollectTeams()
    {
        m_characterTeams.Clear();
        foreach (Character character in m_characters)
        {
            m_characterTeams.TryGetOrNew(character.SessionPlayer!.TeamID).Add(character.CharacterID);
        }
        Session session = RaceScene.Session;
        if (m_characterTeams.TryGetValue(session.LocalPlayer!.TeamID, out List<Characters>? own))
        {
            session.CurrentRunData.IncreaseRunStat("Synergy", CharactersManager.GetSynergyForLoadout(own).Level.ToString(), RunData.TeamOnlineKey());
        }
    }
}
