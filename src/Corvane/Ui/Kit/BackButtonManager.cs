using Corvane.Input;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Leads the player's way back: out of the dialog on top, else to the page before, and from the first page out of the game.</summary>
public sealed class BackButtonManager : ComponentSingleton<BackButtonManager>
{
    /// <summary>Asks whether to quit, if the player is on the home page.</summary>
    public static void TryQuit()
    {
        if (DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPage.OrNull()?.SceneName == GuiPageLoader.SceneOf(MenuPageIdentifier.home_page))
        {
            Dialogs.Ask(new DialogGeneralInformationParameters
            {
                m_title = Text("BUTTON_QUIT"),
                m_informationLabel = Text("LABEL_ARE_YOU_SURE"),
                m_negativeButtonLabel = Text("BUTTON_NO"),
                m_positiveButtonLabel = Text("BUTTON_YES"),
                m_confirmationCallback = Application.Quit,
            });
        }
    }

    protected override void OnEnable() => ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);

    protected override void OnDisable() => ControlMapping.Unsubscribe(GameInput.Back, OnBack);

    private static void OnBack(float value)
    {
        if (!DialogSystem.Instance.Empty)
        {
            DialogSystem.Instance.CurrentPage.OrNull()?.GoBack();
        }
        else if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.CurrentPage.OrNull()?.GoBack();
        }
        else
        {
            TryQuit();
        }
    }

    private static string Text(string id) => StringTable.GetString(StringTable.GetStringID(id));
}
