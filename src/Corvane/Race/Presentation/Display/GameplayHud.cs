using Corvane.Data.Drivers;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The race display's own part: who is in the lead, and what only some races have.</summary>
public sealed class GameplayHud : GuiPageContent
{
    private readonly EngineEvent m_onDashActivated = new();
    private readonly EngineEvent m_onDashEnded = new();
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly DriverFace m_teamLeadDominant = null!;
    private readonly LocalisedUIString m_winningTeamText = null!;
    private readonly Image m_teamEffectImage = null!;
    private readonly float m_teamEffectTargetAlpha = 1;
    private readonly float m_teamEffectLerpTime = 1;
    private readonly GameplayUIListener m_gameplayUIListener = null!;
    private readonly PowerUpBlocker m_powerUpBlocker = null!;
    private readonly float m_longestBlock = 5;
    private readonly GrimbotBlastLeaderEventView m_grimbotBlastLeaderEventView = null!;
    private readonly CollectablesLeaderEventView m_collectablesLeaderEventView = null!;
    private readonly HashSet<CharacterEffectType> m_teamEffects = [];
    private int m_leadingTeamIndex = -1;
    private bool m_isTeamRace;

    /// <summary>Whether there is anybody to be ahead of.</summary>
    public Bindable<bool> HasRivals { get; } = new();

    public Bindable<bool> HasLeader { get; } = new();

    /// <summary>Everybody drives for themselves, so that everybody's name counts.</summary>
    public Bindable<bool> IsSolo { get; } = new();

    /// <summary>Whether the player's team may hold two power-ups.</summary>
    public Bindable<bool> HasSecondPowerup { get; } = new();

    /// <summary>Whether the player has crossed the line: then there is only the driver to look at, also while the race server has yet to hear of it.</summary>
    public Bindable<bool> IsThrough { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        RaceMode mode = RaceScene.Session.RaceMode;
        HasRivals.Value = mode is not (0 or RaceMode.TimeTrial1P);
        IsSolo.Value = mode == RaceMode.Solo4P;
        m_isTeamRace = RaceModeDefinition.Get(mode)?.CharactersPerTeam > 1;
        IsThrough.Value = false;
        if (RaceScene.Session.RaceType == RaceType.FTUE)
        {
            m_gameplayUIListener.Initialise();
        }
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
        if (CharacterLoader.Instance.OrNull() is { CharacterLoadingComplete: true })
        {
            Event_CharacterLoadingComplete();
        }
        else
        {
            QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        }
    }

    protected override void Update()
    {
        IsThrough.Value |= RaceScene.Session is { LocalPlayer.FinishedRace: true };
        if (RaceScene.Session is { IsRunning: true } session)
        {
            RaceCharactersManager racers = RaceScene.Racers;
            ShowLeader(session, m_isTeamRace ? racers.GetLeadingTeamCaptainIndex() : racers.GetLeadingSoloParticipant());
        }
        float alpha = Maths.MoveTowards(m_teamEffectImage.Colour.A, m_teamEffects.Count > 0 ? m_teamEffectTargetAlpha : 0, m_teamEffectTargetAlpha * Time.Delta / m_teamEffectLerpTime);
        if (alpha != m_teamEffectImage.Colour.A)
        {
            m_teamEffectImage.Colour = m_teamEffectImage.Colour with { A = alpha };
        }
    }

    /// <summary>Teams win by their leaders, so only the two of them count there, also while somebody else is first.</summary>
    private void ShowLeader(Session session, int leader)
    {
        if (!HasRivals || leader < 0 || leader == m_leadingTeamIndex)
        {
            return;
        }
        m_leadingTeamIndex = leader;
        SessionPlayer player = session.GetPlayer(leader)!;
        HasLeader.Value = true;
        m_applyTeamColours.SetTeam(player.TeamID);
        m_teamLeadDominant.Show(player);
        m_winningTeamText.Identifier = player == session.LocalPlayer ? Strings.LABEL_HUD_FEEDBACK_YOU_WINNING : Strings.LABEL_HUD_FEEDBACK_RIVAL_WINNING;
    }

    private void Event_CharacterLoadingComplete()
    {
        if (RaceScene.Player is not { } player)
        {
            return;
        }
        player.OnEffectTriggered += OnEffectTriggered;
        AtHide(() => player.OnEffectTriggered -= OnEffectTriggered);
        HasSecondPowerup.Value = player.Params.ActiveFullSynergyPerk == SynergyFullTeamPerk.DualGlimlet;
        m_grimbotBlastLeaderEventView.Refresh(null);
        m_collectablesLeaderEventView.Refresh(null);
    }

    /// <summary>What the whole team has a part in lights up the edge of the picture; beside a rival's ghost nothing can be fired.</summary>
    private void OnEffectTriggered(CharacterEffectType effect, bool play)
    {
        if (effect == CharacterEffectType.CharacterPowerupGhosted && play)
        {
            m_powerUpBlocker.Activate(m_longestBlock);
        }
        else if (effect == CharacterEffectType.CharacterPowerupGhosted)
        {
            m_powerUpBlocker.Deactivate();
        }
        if (effect is CharacterEffectType.CharacterDashPadding or CharacterEffectType.CharacterDashPaddingCharged or CharacterEffectType.CharacterSpeedGate)
        {
            (play ? m_onDashActivated : m_onDashEnded).Invoke();
        }
        if (!play)
        {
            m_teamEffects.Remove(effect);
        }
        else if (CharactersManager.IsTeamEffect(effect))
        {
            m_teamEffects.Add(effect);
        }
    }
}
