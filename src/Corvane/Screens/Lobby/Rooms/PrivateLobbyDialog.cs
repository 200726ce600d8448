using Corvane.Backend.Player;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Where friends meet for a race: the player opens a room, or types the code of somebody else's.</summary>
public sealed class PrivateLobbyDialog : GuiPageContent
{
    private static readonly KeyCode[] s_commandKeys = [KeyCode.LeftControl, KeyCode.RightControl, KeyCode.LeftAlt, KeyCode.LeftSystem, KeyCode.RightSystem];

    private readonly Text[] m_lobbyCodeDigits = [];
    private readonly Image[] m_lobbyCodeBoxes = [];
    private readonly Sprite m_box = null!, m_markedBox = null!;
    private readonly TextInput m_lobbyInput = null!;

    /// <summary>The player's kart, and one that comes to meet it.</summary>
    private readonly Image[] m_ownKarts = [];
    private readonly Image[] m_friendsKarts = [];
    private PrivateRaceManager m_manager = null!;
    private bool m_isShown;

    /// <summary>The player has said at home that he has a code, and the way back leads there.</summary>
    private bool m_beganWithCode;

    /// <summary>No room has this code. Once the player has read so, the next one can be typed.</summary>
    private bool m_typesAgain;

    /// <summary>The box of the next letter is marked.</summary>
    private bool m_showsPlace;

    /// <summary>The code is written with a gamepad, which turns the last letter: that one is marked.</summary>
    private bool m_isTurned;

    /// <summary>What was typed before the field was there for it; null for nothing.</summary>
    private string? m_begun;

    /// <summary>The letters that the boxes show.</summary>
    private string m_code = "";

    public Bindable<string> Title { get; } = new("");

    /// <summary>Which of the two cards is chosen.</summary>
    public Bindable<bool> WillJoin { get; } = new();

    /// <summary>The player types a code.</summary>
    public Bindable<bool> IsTyping { get; } = new();

    public Bindable<bool> RequestInProcess { get; } = new();

    public Bindable<bool> CanJoin { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_isShown = true;
        AtHide(() => m_isShown = false);
        m_manager = ProcessManager.GetSystem<PrivateRaceManager>()!;
        m_manager.OnRequestInProcessCountChanged += ShowRequests;
        AtHide(() => m_manager.OnRequestInProcessCountChanged -= ShowRequests);
        (m_lobbyInput.Accepts, m_lobbyInput.MaxLength) = (char.IsAsciiLetter, RoomCode.Length);
        m_lobbyInput.OnEndEdit.AddListener(EndTyping);
        AtHide(() => m_lobbyInput.OnEndEdit.RemoveListener(EndTyping));
        m_beganWithCode = m_typesAgain = parameters is RoomCodeParameters;
        WillJoin.Value |= m_beganWithCode;
        ShowRequests(m_manager.RequestInProcessCount);
        ShowKarts();
        Turn(isTyping: m_beganWithCode);
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        if (m_manager.Cache.Lobby is not null)
        {
            OpenRoom();
        }
    }

    public override void OnBack()
    {
        if (IsTyping && !m_beganWithCode)
        {
            Turn(isTyping: false);
        }
        else
        {
            ParentPage.Close();
        }
    }

    public void Action_ChooseOpen() => Choose(willJoin: false);

    public void Action_ChooseJoin() => Choose(willJoin: true);

    /// <summary>Does what the chosen card says.</summary>
    public void Action_GoOn()
    {
        if (WillJoin)
        {
            Turn(isTyping: true);
        }
        else
        {
            Action_CreateLobby();
        }
    }

    public void Action_CreateLobby()
    {
        if (!RequestInProcess)
        {
            m_manager.CreateLobby(m_manager.UIRaceMode, OnLobbyActive);
        }
    }

    public void Action_JoinLobby()
    {
        if (!RequestInProcess && m_lobbyInput.Value.Length == RoomCode.Length)
        {
            m_manager.JoinLobby(m_lobbyInput.Value.ToLowerInvariant(), OnLobbyActive);
        }
    }

    /// <summary>A gamepad has changed the code. It may go on turning the last letter.</summary>
    public void Action_TurnLetter(string code)
    {
        m_isTurned = true;
        ShowCode(code);
    }

    /// <summary>The player has typed, pasted or deleted. With the last letter typing ends.</summary>
    public void Action_UpdateText(string code)
    {
        m_isTurned = false;
        if (code.Length == 0 && m_code.Length > 1)
        {
            m_lobbyInput.Value = code = m_code[..^1];                       // nobody sees that all letters are selected: one is taken back
        }
        ShowCode(code);
        if (code.Length == RoomCode.Length)
        {
            RoutineUtils.OnFrameEnd(m_lobbyInput.Deactivate);
        }
    }

    /// <summary>Whoever simply begins to type a code is led to it, and so is who takes back a letter when typing has ended.</summary>
    protected override void Update()
    {
        if (m_typesAgain && ParentPage.IsUsable)
        {
            m_typesAgain = false;
            Turn(isTyping: true);
        }
        if (m_lobbyInput.IsEditing != m_showsPlace)
        {
            ShowCode(m_lobbyInput.Value);
        }
        if (!Engine.Input.AnyKeyDown || m_lobbyInput.IsEditing || RequestInProcess || !ParentPage.IsUsable)
        {
            return;
        }
        bool isFirst = m_begun is null, takesBack = isFirst && IsTyping && m_code.Length > 0 && Engine.Input.GetKeyDown(KeyCode.Backspace);
        string letters = takesBack ? m_code[..^1] : PressedLetters();
        if (takesBack || letters.Length > 0)
        {
            m_begun += letters;
            if (isFirst)
            {
                WillJoin.Value = true;
                Turn(isTyping: true);
            }
        }
    }

    /// <summary>What the keys that went down in this frame write on this keyboard.</summary>
    private static string PressedLetters() => Array.Exists(s_commandKeys, Engine.Input.GetKey) ? ""
        : string.Concat(Engine.Input.KeysDown.Where(static key => key is >= KeyCode.A and <= KeyCode.Z).Select(KeyLabels.Of).Where(static label => label is [var letter] && char.IsAsciiLetter(letter)));

    /// <summary>Who chooses the same card again goes on.</summary>
    private void Choose(bool willJoin)
    {
        if (WillJoin == willJoin)
        {
            Action_GoOn();
        }
        WillJoin.Value = willJoin;
    }

    private void EndTyping(string code)
    {
        ShowCode(code);
        if (CanJoin && m_isShown)
        {
            SetSelectedSceneObject(FirstSelected, forceSelection: false);
        }
    }

    private void Turn(bool isTyping)
    {
        IsTyping.Value = isTyping;
        Title.Value = StringTable.GetString(isTyping ? "TITLE_ROOM_JOIN" : "TITLE_ROOM");
        ShowCode(m_lobbyInput.Value);
        if (isTyping)
        {
            Action_SetSelectedSceneObject(m_lobbyInput);
            RoutineUtils.OnNextFrame(() =>
            {
                m_lobbyInput.Activate();
                ShowCode(m_lobbyInput.Value);
                if (m_begun is { } begun)
                {
                    m_begun = null;
                    m_lobbyInput.Value = begun[..Math.Min(begun.Length, RoomCode.Length)];
                    m_lobbyInput.MoveCaretToEnd();
                    Action_UpdateText(m_lobbyInput.Value);
                }
            });
        }
    }

    private void ShowCode(string code)
    {
        (m_code, CanJoin.Value, m_showsPlace) = (code, code.Length == RoomCode.Length, m_lobbyInput.IsEditing);
        RoomCode.Show(m_lobbyCodeDigits, code);
        int marked = m_isTurned ? Math.Max(0, code.Length - 1) : code.Length;
        for (int i = 0; i < RoomCode.Length; i++)
        {
            m_lobbyCodeBoxes[RoomCode.BoxOf(i)].Sprite = m_showsPlace && i == marked ? m_markedBox : m_box;
        }
    }

    private void ShowRequests(int count) => RequestInProcess.Value = count > 0;

    private void ShowKarts()
    {
        Characters own = PlayerStateManager.Instance!.LocalPlayerState.SelectedCharacter;
        Characters friend = CharactersManager.Instance!.ClientVisibleCharacterIDs.First(driver => driver != own);
        Array.ForEach(m_ownKarts, image => image.Sprite = KartPortraits.GetFromLeft(own));
        Array.ForEach(m_friendsKarts, image => image.Sprite = KartPortraits.GetFromRight(friend));
    }

    /// <summary>Who has turned away while the answer was on its way does not sit in a room without knowing it.</summary>
    private void OnLobbyActive(bool success, PrivateLobby? lobby)
    {
        if (success && m_isShown)
        {
            OpenRoom();
        }
        else if (success)
        {
            m_manager.LeaveLobby();
        }
        else if (m_isShown && IsTyping)
        {
            m_typesAgain = true;
        }
    }

    private static void OpenRoom() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup, new LobbyFlowParameters(), replaceCurrent: true);
}
