using System.Globalization;
using Corvane.Backend.Player;

namespace Corvane.Screens.Rewards;

/// <summary>Shows a level of players, and the experience that leads on from it.</summary>
public sealed class PlayerLevelDefinitionView : Component
{
    public Bindable<int> Level { get; } = new(1);

    public Bindable<string> LevelString { get; } = new("1");

    public Bindable<int> RequiredXPToLevelUp { get; } = new();

    public Bindable<string> RequiredXPToLevelUpString { get; } = new("");

    public void SetUp(int playerLevel)
    {
        Level.Value = playerLevel;
        LevelString.Value = playerLevel.ToString(CultureInfo.CurrentCulture);
        RequiredXPToLevelUp.Value = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(playerLevel);
        RequiredXPToLevelUpString.Value = RequiredXPToLevelUp.Value.ToString("n0", CultureInfo.CurrentCulture);
    }
}
