using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Screens.Garage;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = Corvane.Backend.Player.PlayerState;

namespace Corvane.Screens.Lobby;

/// <summary>A seat of a room: who sits there, what they drive with, and whether they are ready.</summary>
public sealed class ViewPrivateLobbyPlayer : Component
{
    private readonly ViewRemoteCharacterLoadout m_characterView = null!;
    private readonly ViewRemoteGlimletLoadout m_glimletView = null!;
    private (Characters Driver, int Rank)[] m_drivers = [];
    private (Glimlet PowerUp, int Level)[] m_powerUps = [];
    private long m_playerId;

    /// <summary>Whether to send them away, as it was asked last.</summary>
    private DialogGeneralInformationParameters? m_question;

    /// <summary>Somebody sits here.</summary>
    public Bindable<bool> IsActive { get; } = new();

    public Bindable<bool> IsLocal { get; } = new();

    public Bindable<bool> IsReady { get; } = new();

    /// <summary>The local player may send them away.</summary>
    public Bindable<bool> CanBeRemoved { get; } = new();

    /// <summary>It is the local player's seat, who may go to the garage from here.</summary>
    public Bindable<bool> CanBeEdited { get; } = new();

    /// <summary>Somebody else sits here, of whom there is more to see.</summary>
    public Bindable<bool> HasProfile { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    /// <summary>Host, guest, or the player in front of this screen.</summary>
    public Bindable<string> Role { get; } = new("");

    public Bindable<string> Status { get; } = new("");

    /// <summary>Who of their team go together; empty for nobody.</summary>
    public Bindable<string> SynergyText { get; } = new("");

    public Bindable<Sprite?> SynergySign { get; } = new();

    public Bindable<bool> HasSynergy { get; } = new();

    public void Action_ShowProfile() => PlayerUtilities.ViewProfile(m_playerId.ToString(CultureInfo.InvariantCulture));

    /// <summary>Sends away whoever sits here, after a question.</summary>
    public void Action_KickPlayer()
    {
        long player = m_playerId;
        Dialogs.Ask(m_question = new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("TITLE_ROOM_REMOVE", PlayerName.Value),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_ROOM_REMOVE"),
            m_negativeButtonLabel = StringTable.GetString(Strings.BUTTON_NO),
            m_confirmationCallback = () => ProcessManager.GetSystem<PrivateRaceManager>()!.KickPlayer(player),
        });
    }

    /// <summary>Shows a player, or a free seat.</summary>
    /// <param name="setup">As the room has them; null for nobody.</param>
    /// <param name="isLocal">Whether it is the player in front of this screen.</param>
    /// <param name="canInteract">Whether anything can be changed now.</param>
    /// <param name="isHost">Whether the room is that player's.</param>
    public void Refresh(PrivateLobbyPlayerSetup? setup, bool isLocal, bool canInteract, bool isHost)
    {
        m_playerId = setup?.PlayerId ?? 0;
        (IsActive.Value, IsLocal.Value) = (setup is not null, isLocal);
        (CanBeEdited.Value, CanBeRemoved.Value) = (canInteract && isLocal, canInteract && isHost && setup is not null && !isLocal);
        if (!CanBeRemoved && m_question is not null && DialogSystem.Instance.CurrentPage is { } page && page.PageParameters == m_question)
        {
            page.Close();                                                   // whoever has become ready meanwhile races; the host sees the seconds, and can say no
        }
        HasProfile.Value = m_playerId > 0 && !isLocal;                      // computers have ids below 0
        if (setup is null)
        {
            return;
        }
        IsReady.Value = setup.Status is PrivateLobbyPlayerStatus.Ready or PrivateLobbyPlayerStatus.WaitingForPlayers;
        PlayerName.Value = setup.PlayerName ?? StringTable.GetString(isLocal ? Strings.LABEL_GENERIC_NAME_YOU : Strings.LABEL_TEAM_RIVAL);
        Role.Value = StringTable.GetString(isLocal ? "LABEL_GENERIC_NAME_YOU" : setup.Role == PrivateLobbyRole.Host ? "LABEL_ROOM_HOST" : "LABEL_ROOM_GUEST");
        Status.Value = StringTable.GetString(setup.Status == PrivateLobbyPlayerStatus.Racing ? "LABEL_LOADING" : IsReady ? "LABEL_ROOM_READY" : "LABEL_ROOM_NOT_READY");
    }

    /// <summary>Shows their drivers and power-ups; only what is new of them costs anything.</summary>
    /// <param name="setup">Names the sets.</param>
    /// <param name="state">What they own; null while it is not known, which changes nothing.</param>
    /// <param name="isSolo">The first driver races alone.</param>
    /// <param name="equalLevel">That all power-ups have in the race; 0 for their own.</param>
    public void ShowTeam(PrivateLobbyPlayerSetup setup, PlayerState? state, bool isSolo, int equalLevel)
    {
        if (state is null)
        {
            return;
        }
        LoadoutState team = state.GetLoadoutState(setup.CharacterLoadout != 0 ? setup.CharacterLoadout : state.ActiveCharacterLoadout);
        GlimletLoadoutState set = state.GetGlimletLoadoutState(setup.GlimletLoadout != 0 ? setup.GlimletLoadout : state.ActiveGlimletLoadout);
        Characters[] drivers = [.. team.CharacterSlots.OrderBy(slot => CharacterSlotDefinition.Get(slot.Key)?.Index).Select(slot => CharacterDefinition.GetOrFirst(slot.Value)!.CharacterID)];
        Glimlet[] powerUps = [.. set.GlimletSlots.OrderBy(slot => GlimletSlotDefinition.Get(slot.Key)?.Index).Select(slot => slot.Value)];
        (Characters, int)[] ranks = [.. drivers.Select(driver => (driver, state.GetCharacterState(driver).Rank.Level))];
        (Glimlet, int)[] levels = [.. powerUps.Select(powerUp => (powerUp, equalLevel > 0 ? equalLevel : state.GetGlimletState(powerUp).Glimlet.Level))];
        if (!ranks.SequenceEqual(m_drivers))
        {
            m_drivers = ranks;
            m_characterView.Refresh(new ViewRemoteCharacterLoadoutParameters(state, drivers) { SoloMode = isSolo });
            (SynergyText.Value, SynergySign.Value) = ViewCharacterLoadout.DescribeSynergy(isSolo ? [] : drivers);
            HasSynergy.Value = SynergyText.Value.Length > 0;
        }
        if (!levels.SequenceEqual(m_powerUps))
        {
            m_powerUps = levels;
            m_glimletView.Refresh(new ViewRemoteGlimletLoadoutParameters(state, powerUps) { GlimletLevelOverride = equalLevel });
        }
    }
}
