using Corvane.Localisation;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>What a page shows and does.</summary>
public abstract class GuiPageContent : Component
{
    private readonly GuiBackgroundManager.Active m_backgroundActive = GuiBackgroundManager.Active.Default;
    private readonly Selectable? m_firstSelectedObject;
    private readonly Selectable[] m_firstSelectedObjectAlternatives = [];
    private Action? m_atHide;

    /// <summary>What is to be seen behind the page.</summary>
    public GuiBackgroundManager.Active Background => m_backgroundActive;

    /// <summary>The page that this is part of.</summary>
    public GuiPage ParentPage => GetComponentInParent<GuiPage>(includeInactive: true)!;

    /// <summary>Where keys begin: the first one of those given to which they may lead now.</summary>
    protected internal virtual Selectable? FirstSelected =>
        m_firstSelectedObjectAlternatives.Prepend(m_firstSelectedObject).FirstOrDefault(QXSelectableController.IsValidSelectableForNavigation);

    /// <summary>Comes before the page is seen, also when the way back leads to it again.</summary>
    public virtual void OnShow(GuiPageParameters? parameters)
    {
        ShowBackground();
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnOrientationChange = FastAction.AddUnique(screen.OnOrientationChange, ReactToOrientationChange);
        }
    }

    /// <summary>Comes once the page has faded in.</summary>
    public virtual void ShowComplete(GuiPageParameters? parameters) { }

    /// <summary>Comes when what is shown already is asked for again.</summary>
    public virtual void OnEnter(GuiPageParameters? parameters) { }

    /// <summary>Comes when the player turns from this to another page of the same hub.</summary>
    public virtual void OnExit(GuiPageParameters? parameters) { }

    /// <summary>Comes once the page is not seen any more.</summary>
    public virtual void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        Action? undo = m_atHide;
        m_atHide = null;
        undo?.Invoke();
        if (ScreenManager.Instance is { } screen)
        {
            screen.OnOrientationChange -= ReactToOrientationChange;
        }
    }

    /// <summary>Comes when the screen was turned while the page is open.</summary>
    public virtual void ReactToOrientationChange() { }

    /// <summary>The player wants to go back.</summary>
    public virtual void OnBack() => ParentPage.Close();

    /// <summary>Leads the keys to a control.</summary>
    /// <param name="forceSelection">Also to one that is hidden.</param>
    /// <returns>Whether the control can be selected.</returns>
    public static bool SetSelectedSceneObject(Selectable? selectable, bool forceSelection)
    {
        if (QXSelectableController.Instance is not { } keys || selectable.OrNull() is not { IsInteractable: true } control || !(forceSelection || control.IsActiveAndEnabled))
        {
            return false;
        }
        keys.SelectThis(control);
        return true;
    }

    /// <summary>Leads the keys to a control in the next frame, when what the scene changes now is laid out. A page that the player has left meanwhile wants none.</summary>
    public void Action_SetSelectedSceneObject(Selectable selectable)
    {
        GuiPage page = ParentPage;
        RoutineUtils.OnNextFrame(() =>
        {
            if (page.OrNull() is { IsUsable: true } && !SetSelectedSceneObject(selectable, forceSelection: true))
            {
                QXOutput.LogError($"{GetType().Name} cannot select {selectable.OrNull()?.SceneObject.Name ?? "a control that has gone"}");
            }
        });
    }

    /// <summary>Lets be seen what is to be seen behind the page.</summary>
    protected void ShowBackground() => GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(m_backgroundActive);

    /// <summary>Keeps the second half of what showing begins; it comes once, when the page is hidden.</summary>
    protected void AtHide(Action undo) => m_atHide += undo;

    /// <summary>Keeps pointer and keys from the menus, which are still loaded below, until the page is hidden.</summary>
    protected void CoverMenus()
    {
        if (MenuSystem.Instance.CurrentPage is { } covered)
        {
            covered.SetCovered(true);
            AtHide(() => covered.OrNull()?.SetCovered(false));
        }
    }

    /// <summary>Closes the page, or leads on to something else, and asks first whether to keep what would be lost.</summary>
    /// <param name="hasChanged">There is something to lose.</param>
    /// <param name="save">Keeps it.</param>
    /// <param name="leadOn">What comes in place of closing.</param>
    /// <param name="canStay">The question has a cross, which like Back leads to the page again. Without one Back leaves and saves nothing.</param>
    protected void CloseOrSave(bool hasChanged, Action save, Action? leadOn = null, bool canStay = false)
    {
        Action leave = leadOn ?? ParentPage.Close;
        if (!hasChanged)
        {
            leave();
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.BODY_PROMPT_SAVE_SELECTION),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_SAVE"),
            m_negativeButtonLabel = StringTable.GetString(Strings.BUTTON_NO),
            m_confirmationCallback = () =>
            {
                save();
                leave();
            },
            m_declineCallback = leave,
            m_closesWithoutAnswer = canStay,
            m_closeButtonEnabled = canStay,
        });
    }
}

/// <summary>Content that cannot do without its parameters: opened without them, it says so and closes its page.</summary>
public abstract class GuiPageContent<T> : GuiPageContent where T : GuiPageParameters
{
    public sealed override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (parameters is T given)
        {
            OnShow(given);
        }
        else
        {
            QXOutput.LogError($"{GetType().Name} needs {typeof(T).Name}, not {parameters?.GetType().Name ?? "nothing"}");
            ParentPage.Close();
        }
    }

    protected abstract void OnShow(T parameters);
}
