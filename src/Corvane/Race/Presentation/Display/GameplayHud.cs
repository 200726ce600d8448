using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The race display's own part: who is in the lead, and what only some races have.</summary>
public sealed class GameplayHud : Component
{
    private readonly SceneObject m_leaderBanner = null!;
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly DriverFace m_teamLeadDominant = null!;
    private readonly LocalisedUIString m_winningTeamText = null!;
    private readonly SceneObject m_secondaryGlimletButton = null!;
    private readonly string m_ownTeamLeads = "LABEL_HUD_FEEDBACK_TEAM_WINNING";
    private int m_leadingTeamIndex = -1;

    protected override void Awake() => QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);

    protected override void Start() => m_leaderBanner.SetActive(false);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        if (SessionManager.CurrentSession is not { IsRunning: true } session || RaceCharactersManager.Instance is not { } racers)
        {
            return;
        }
        int leader = racers.GetLeadingSoloParticipant();
        if (leader < 0 || leader == m_leadingTeamIndex)
        {
            return;
        }
        m_leadingTeamIndex = leader;
        SessionPlayer player = session.GetPlayer(leader)!;
        m_leaderBanner.SetActive(true);
        m_applyTeamColours.SetTeam(player.TeamID);
        m_teamLeadDominant.Show(player);
        m_winningTeamText.Identifier = leader == session.PlayerIndex ? Strings.LABEL_HUD_FEEDBACK_YOU_WINNING
            : player.IsFriendly ? StringTable.GetStringID(m_ownTeamLeads) : Strings.LABEL_HUD_FEEDBACK_RIVAL_WINNING;
    }

    private void Event_CharacterLoadingComplete() =>
        m_secondaryGlimletButton.SetActive(RaceCharactersManager.Instance.OrNull()?.Player.OrNull()?.Params.ActiveFullSynergyPerk == SynergyFullTeamPerk.DualGlimlet);
}
