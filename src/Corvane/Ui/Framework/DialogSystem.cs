using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The dialogs over the menus: one is shown at a time.</summary>
public sealed class DialogSystem : PageStackSystem<DialogPage>
{
    public static DialogSystem Instance { get; private set; } = new();

    /// <summary>Shows a dialog now; the one before comes back after it.</summary>
    public void ShowPage(DialogPageIdentifier page, GuiPageParameters? data = null, Action<DialogPage>? onLoaded = null) =>
        AddPage((int)page, data, onLoaded, replaceCurrent: false);

    /// <summary>Shows a dialog once all others are closed.</summary>
    public void EnqueuePage(DialogPageIdentifier page, GuiPageParameters? data = null, Action<DialogPage>? onLoaded = null) => AddPageAtBase((int)page, data, onLoaded);

    /// <summary>Shows a dialog once the current one is closed.</summary>
    public void EnqueuePageAfterCurrent(DialogPageIdentifier page, GuiPageParameters? data = null, Action<DialogPage>? onLoaded = null) =>
        AddPageBeforeCurrent((int)page, data, onLoaded);

    public bool IsPageOpen(DialogPageIdentifier page) => IsPageInStack((int)page);

    internal static void Reset() => Instance = new DialogSystem();

    /// <summary>Shows a dialog in place of the current one.</summary>
    internal void ReplaceCurrent(DialogPageIdentifier page, GuiPageParameters? data) => AddPage((int)page, data, null, replaceCurrent: true);
}
