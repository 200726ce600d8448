using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Asks the player questions, one after the other, and closes and replaces dialogs when an answer comes late.</summary>
public static class Dialogs
{
    private static readonly LinkedList<DialogGeneralInformationParameters> s_waiting = [];
    private static bool s_areHeld;

    /// <summary>Shows the question, or keeps it until the one before is answered.</summary>
    public static void Ask(DialogGeneralInformationParameters question)
    {
        s_waiting.AddLast(question);
        ShowNext();
    }

    /// <summary>Keeps all questions back, such as while the player races.</summary>
    public static void Hold() => s_areHeld = true;

    /// <summary>Shows what was kept back.</summary>
    public static void Release()
    {
        s_areHeld = false;
        ShowNext();
    }

    /// <summary>Puts another dialog in the place of this one; if this one has gone, it opens by itself.</summary>
    public static void Replace(DialogPage page, DialogPageIdentifier identifier, GuiPageParameters? parameters)
    {
        if (ReferenceEquals(DialogSystem.Instance.CurrentPage, page) && page.CurrentState != GuiPage.State.Closing)
        {
            DialogSystem.Instance.ReplaceCurrent(identifier, parameters);
            return;
        }
        Close(page);
        DialogSystem.Instance.ShowPage(identifier, parameters);
    }

    /// <summary>Closes this very dialog; nothing when it has gone.</summary>
    public static void Close(DialogPage page) => DialogSystem.Instance.ClosePage(page);

    /// <summary>Drops the questions that still wait: whoever asked them has gone.</summary>
    public static void Forget()
    {
        s_waiting.Clear();
        s_areHeld = false;
    }

    /// <summary>Takes back a question whose dialog went without an answer: it is the next one.</summary>
    internal static void TakeBack(DialogGeneralInformationParameters question) => s_waiting.AddFirst(question);

    internal static void Reset()
    {
        Forget();
        DialogSystem.Instance.OnGUIPageOpened += _ => ShowNext();
        DialogSystem.Instance.OnSystemClosed += ShowNext;
    }

    /// <summary>Waits while dialogs come and go: the end of that calls again.</summary>
    private static void ShowNext()
    {
        if (!s_areHeld && s_waiting.First is { } next && !DialogSystem.Instance.IsTransitioning && !DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information))
        {
            s_waiting.RemoveFirst();
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.general_information, next.Value);
        }
    }
}
