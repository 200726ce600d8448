using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Store;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Profile;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>Asks what the player wants to be called. The first names are free; later ones are paid when they are taken.</summary>
public sealed class UINameChange : GuiPageContent
{
    private static readonly Colour s_ink = Colour.Parse("#0C2C36"), s_refused = Colour.Parse("#C4213B");

    private readonly TextInput m_name = null!;
    private readonly NameGenerator m_names = new(Environment.TickCount);
    private bool m_isBusy;

    /// <summary>The name belongs to an account that cannot be changed from here: there is nothing to choose.</summary>
    public Bindable<bool> IsFixed { get; } = new();

    /// <summary>Why the name is not taken; empty as long as it may be.</summary>
    public Bindable<string> NameError { get; } = new("");

    public Bindable<bool> IsRefused { get; } = new();

    public Bindable<string> Limits { get; } = new("");

    /// <summary>What this name costs, and what the next ones do; empty where names are free.</summary>
    public Bindable<string> CostText { get; } = new("");

    public Bindable<bool> HasCost { get; } = new();

    /// <summary>Red when this name costs more than the player has.</summary>
    public Bindable<Colour> CostColour { get; } = new(s_ink);

    public Bindable<string> StayText { get; } = new("");

    public Bindable<bool> CanTake { get; } = new();

    /// <summary>So long the player has to wait after the last change; empty for not at all.</summary>
    public Bindable<string> WaitText { get; } = new("");

    /// <summary>The player's own name stands there. Only then a press beside the page closes it: what is written is not lost, and the first name not put off.</summary>
    public bool IsUnchanged => m_name.Value.Trim() == Player.PlayerName;

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>What the player has already paid elsewhere counts there: without a server names are free.</summary>
    private static int FreeNamesLeft => RESTClient.IsOffline || Price is not { Amount: > 0 } ? int.MaxValue
        : Math.Max(0, GlobalSettingsManager.NumberFreeNameEntries - Player.GetCounterState(Counters.NameEntries).Value);

    private static ResourceAmount? Price => StoreBundleDefinition.Get(StoreBundles.PlayerRenameToken) is { } token ? StoreManager.GetResourceAmountCost(token) : null;

    private static TimeSpan TimeToWait => Player.LastNameSetTime + TimeSpan.FromMinutes(GlobalSettingsManager.TimeBetweenNameSetsMinutes) - ServerTime.CurrentTime;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_isBusy = false;
        IsFixed.Value = QXDeviceAccount.AccountNickname.Length > 0 && !QXDeviceAccount.CanRename;
        (m_name.Interactable, m_name.Accepts, m_name.MaxLength) = (!IsFixed, GlobalSettingsManager.Names.Allows, GlobalSettingsManager.Names.LongestLength);
        Limits.Value = StringTable.GetString("LABEL_DIALOG_NAME_ERROR_EXTRA", GlobalSettingsManager.Names.ShortestLength, GlobalSettingsManager.Names.LongestLength);
        bool hasName = Player.PlayerName != StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);
        StayText.Value = hasName ? StringTable.GetString("BUTTON_NAME_STAY", Player.PlayerName) : StringTable.GetString("BUTTON_NOT_NOW");
        ShowCost();
        ShowName(hasName ? Player.PlayerName : m_names.GetGeneratedName());
        if (IsFixed)
        {
            Refuse(Strings.LABEL_ERROR_PLAYER_NAME_SIGNED_IN);
        }
        Update();
        m_name.OnEndEdit.AddListener(EndTyping);
        AtHide(() => m_name.OnEndEdit.RemoveListener(EndTyping));
    }

    /// <summary>Whoever has come with the mouse can write at once; arrow keys lead to all controls first.</summary>
    public override void ShowComplete(GuiPageParameters? parameters)
    {
        if (!IsFixed && ControlMapping.LastInputType == InputType.Mouse)
        {
            Action_SetSelectedSceneObject(m_name);
            RoutineUtils.OnNextFrame(m_name.Activate);
        }
    }

    /// <summary>Whoever writes goes back from that first, with a gamepad as with Escape.</summary>
    public override void OnBack()
    {
        if (m_name.IsEditing)
        {
            m_name.Deactivate();
        }
        else
        {
            base.OnBack();
        }
    }

    public void Action_RandomiseNewName() => ShowName(m_names.GetGeneratedName());

    public void Action_NameChanged(string name)
    {
        if (GlobalSettingsManager.Names.Fits(name.Trim()))
        {
            (NameError.Value, IsRefused.Value, m_name.Label.Colour) = ("", false, s_ink);
        }
        else
        {
            Refuse(Strings.LABEL_ERROR_PLAYER_NAME_TOO_SHORT);
        }
    }

    /// <summary>Takes the name, or tells why that cannot be.</summary>
    public void Action_SubmitNewName()
    {
        if (IsUnchanged)
        {
            Refuse(Strings.LABEL_ERROR_PLAYER_NAME_NO_CHANGE);
        }
        else if (CanTake && FreeNamesLeft > 0)
        {
            Take();
        }
        else if (CanTake)
        {
            StoreManager.AttemptTransaction(Price, Pay);
        }
    }

    /// <summary>The time that the player has to wait runs on while the page is open.</summary>
    protected override void Update()
    {
        TimeSpan wait = TimeToWait;
        WaitText.Value = wait > TimeSpan.Zero ? wait.ToString(@"h\:mm\:ss", CultureInfo.InvariantCulture) : "";
        CanTake.Value = !m_isBusy && !IsFixed && !IsRefused && !IsUnchanged && WaitText.Value.Length == 0;
    }

    private void EndTyping(string name)
    {
        if (CanTake)
        {
            SetSelectedSceneObject(FirstSelected, forceSelection: false);
        }
    }

    private void Pay()
    {
        m_isBusy = true;
        CanTake.Value = false;
        StoreManager.PurchaseStoreBundle(StoreBundles.PlayerRenameToken, content =>
        {
            m_isBusy = false;
            if (content is null)
            {
                Refuse(Strings.TITLE_ERROR_GENERIC);
                return;
            }
            Take();
        });
    }

    private void Take()
    {
        GuiPage page = ParentPage;
        m_isBusy = true;
        PlayerDataManager.SetPlayerName(m_name.Value.Trim(), (isTaken, reason) =>
        {
            m_isBusy = false;
            if (isTaken)
            {
                page.OrNull()?.Close();
            }
            else
            {
                Refuse(reason);
            }
        });
    }

    private void Refuse(Strings reason) => (NameError.Value, IsRefused.Value, m_name.Label.Colour) = (StringTable.GetString(reason), true, s_refused);

    private void ShowName(string name)
    {
        m_name.Value = name;
        Action_NameChanged(name);
    }

    private void ShowCost()
    {
        int free = FreeNamesLeft;
        string price = Price?.Label ?? "";
        HasCost.Value = !IsFixed && free < int.MaxValue;
        CostText.Value = !HasCost ? "" : free > 0 ? StringTable.GetString("LABEL_NAME_FREE", free, price) : StringTable.GetString("LABEL_NAME_COSTS", price);
        CostColour.Value = free > 0 || ResourceManager.CanAfford(Price) ? s_ink : s_refused;
    }
}
