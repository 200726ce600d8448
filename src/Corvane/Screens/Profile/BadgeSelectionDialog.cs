using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Lets the player choose a badge by its picture.</summary>
public sealed class BadgeSelectionDialog : GuiPageContent<BadgeSelectionDialogParameters>
{
    private readonly SceneObject m_buttonRoot = null!;

    protected override void OnShow(BadgeSelectionDialogParameters parameters)
    {
        List<QXButton> buttons = [];
        m_buttonRoot.GetComponentsInChildren(true, buttons);
        foreach (QXButton button in buttons)
        {
            void Select()
            {
                parameters.Callback(button.GetComponentInChildren<Image>(true)?.Sprite);
                ParentPage.Close();
            }

            button.OnClick.AddListener(Select);
            AtHide(() => button.OnClick.RemoveListener(Select));
        }
    }
}
