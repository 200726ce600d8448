using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>
/// Leads the player's way back to what is nearest: a tool tip, an open part of the page or dialog on top, that itself, the page before, and
/// from the first page out of the game.
/// </summary>
public sealed class BackButtonManager : ComponentSingleton<BackButtonManager>
{
    private readonly List<BackButtonTrigger> m_triggers = [];
    private int m_blocks;

    /// <summary>Comes when there are other ways back than before, with whether there are any.</summary>
    public event Action<bool>? TriggersChanged;

    /// <summary>How many of those that the player reads of lead somewhere at the moment.</summary>
    public int GetValidTriggerCount()
    {
        int count = 0;
        foreach (BackButtonTrigger trigger in m_triggers)
        {
            count += trigger.IsToldToPlayer && trigger.IsInteractable() ? 1 : 0;
        }
        return count;
    }

    /// <summary>Lets nobody go back until <see cref="Unblock"/> has been called as often.</summary>
    public void Block() => m_blocks++;

    public void Unblock() => m_blocks = Math.Max(0, m_blocks - 1);

    /// <summary>Asks whether to quit, if the player is on the home page.</summary>
    public static void TryQuit()
    {
        if (DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPageID == (int)MenuPageIdentifier.home_page)
        {
            AskToQuit();
        }
    }

    /// <summary>Asks whether to quit, wherever the player is.</summary>
    internal static void AskToQuit() => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString("BUTTON_QUIT"),
        m_informationLabel = StringTable.GetString("LABEL_ARE_YOU_SURE"),
        m_negativeButtonLabel = StringTable.GetString("BUTTON_NO"),
        m_positiveButtonLabel = StringTable.GetString("BUTTON_YES"),
        m_confirmationCallback = Application.Quit,
        m_startsAtNegativeButton = true,
    });

    internal void Register(BackButtonTrigger trigger) => Change(() => m_triggers.Add(trigger));

    internal void Unregister(BackButtonTrigger trigger) => Change(() => m_triggers.Remove(trigger));

    protected override void OnEnable() => ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);

    protected override void OnDisable() => ControlMapping.Unsubscribe(GameInput.Back, OnBack);

    private void OnBack(float value)
    {
        QXOutput.Breadcrumb("Back button pressed");
        if (m_blocks > 0 || FTUEManager.Instance.OrNull()?.IsNavigationBlockedByFTUE() == true || ToolTipFactory.Instance.OrNull()?.DismissAll() == true || m_triggers.FindLastIndex(trigger => trigger.Process()) >= 0)
        {
            return;
        }
        if (!DialogSystem.Instance.Empty)
        {
            GoBack(DialogSystem.Instance.CurrentPage);
        }
        else if (MenuSystem.Instance.CanMoveBack)
        {
            GoBack(MenuSystem.Instance.CurrentPage);
        }
        else if (MenuSystem.Instance.CurrentPage.OrNull() is { IsUsable: true })
        {
            TryQuit();
        }
    }

    /// <summary>Sounds as the button does that the player could have pressed instead.</summary>
    private static void GoBack(GuiPage? page)
    {
        if (page.OrNull() is { } open)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.Dismiss);
            open.GoBack();
        }
    }

    private void Change(Action change)
    {
        change();
        TriggersChanged?.Invoke(m_triggers.Count > 0);
    }
}
