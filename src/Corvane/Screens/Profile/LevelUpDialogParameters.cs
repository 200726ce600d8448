using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>The level that the player had, and the one that it has reached.</summary>
public sealed class LevelUpDialogParameters(int previousLevel, int currentLevel) : GuiPageParameters
{
    public int PreviousLevel => previousLevel;

    public int CurrentLevel => currentLevel;
}
