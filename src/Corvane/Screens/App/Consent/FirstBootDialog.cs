using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Input.Mapping;
using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Meta.Tutorial;
using Corvane.Platform;
using Corvane.Screens.Home;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Asks a new player for a name, and says what keys and buttons do. Whoever skips that chooses a way to steer in its place.</summary>
public sealed class FirstBootDialog : GuiPageContent
{
    private readonly HomeStage m_stage = null!;
    private readonly TextInput m_name = null!;
    private readonly QXAlphaInOut m_controllerInfoTransition = null!;
    private NameGenerator? m_names;
    private Action? m_onCompleted;
    private bool m_hasSkippedControllerInfo;

    /// <summary>Why the name is not taken; empty as long as it may be.</summary>
    public Bindable<string> NameError { get; } = new();

    public Bindable<bool> CanGoOn { get; } = new();

    /// <summary>Whoever is signed in with an account whose name cannot be changed here has nothing to choose.</summary>
    public Bindable<bool> CanChooseName { get; } = new();

    /// <summary>Whoever plays with one has nothing to choose.</summary>
    public Bindable<bool> HoldsGamepad { get; } = new();

    public Bindable<bool> ShowsControllerInfo { get; } = new(true);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_hasSkippedControllerInfo = false;
        ShowControlsOf(ControlMapping.LastInputType);
        ControlMapping.OnUpdateLastInputType += ShowControlsOf;
        AtHide(() => ControlMapping.OnUpdateLastInputType -= ShowControlsOf);
        m_onCompleted = (parameters as FirstBootDialogParameters)?.OnFirstBootDialogCompleted;
        m_names = new NameGenerator(Environment.TickCount);
        m_stage.Show(PlayerStateManager.Instance!.LocalPlayerState.SelectedCharacter);
        string nickname = QXDeviceAccount.AccountNickname;
        CanChooseName.Value = nickname.Length == 0 || QXDeviceAccount.CanRename;
        (m_name.Interactable, m_name.Accepts, m_name.MaxLength) = (CanChooseName, GlobalSettingsManager.Names.Allows, GlobalSettingsManager.Names.LongestLength);
        ShowName(nickname.Length > 0 ? nickname : m_names.GetGeneratedName());
    }

    /// <summary>There is nothing to go back to yet.</summary>
    public override void OnBack() { }

    public void Action_SkipControllerInfo()
    {
        if (m_controllerInfoTransition.CurrentState == QXUIAnimationInOut.AnimState.AnimatingIn)
        {
            m_controllerInfoTransition.ForceFinishAnimation();
        }
        m_controllerInfoTransition.AnimateOut();
    }

    /// <summary>What keys and buttons do has faded out.</summary>
    public void Action_OfferSteering()
    {
        m_hasSkippedControllerInfo = true;
        ShowControlsOf(ControlMapping.LastInputType);
    }

    public void Action_AnotherName() => ShowName(m_names!.GetGeneratedName());

    public void Action_NameChanged(string name)
    {
        CanGoOn.Value = !CanChooseName || GlobalSettingsManager.Names.Fits(name.Trim());
        NameError.Value = CanGoOn ? "" : StringTable.GetString(Strings.LABEL_ERROR_PLAYER_NAME_TOO_SHORT);
    }

    /// <summary>Goes on once, whether or not anybody takes note of the name.</summary>
    public void Action_CompleteDialog()
    {
        if (!CanGoOn || m_onCompleted is not { } goOn)
        {
            return;
        }
        m_onCompleted = null;
        if (ControlMapping.LastInputType is InputType.Mouse or InputType.Touch)
        {
            SettingsManager.Instance!.SteeringWheelEnabled = true;              // whoever points to steer looks for it
        }
        if (CanChooseName)
        {
            PlayerDataManager.SetPlayerName(m_name.Value.Trim(), (_, _) => { });
        }
        FTUEManager tutorial = FTUEManager.Instance!;
        if (!tutorial.TrySetCompletePhase(FTUEPhase.FirstBoot, forceSkip: true, goOn))
        {
            tutorial.ExitCurrentPhase();                                    // a login behind this page may have brought it as done
            goOn();
        }
    }

    private void ShowControlsOf(InputType device)
    {
        HoldsGamepad.Value = device == InputType.DefaultController;
        ShowsControllerInfo.Value = HoldsGamepad || !(m_hasSkippedControllerInfo || device == InputType.Touch);       // fingers have neither keys nor buttons
    }

    private void ShowName(string name)
    {
        m_name.Value = name;
        Action_NameChanged(name);
    }
}
