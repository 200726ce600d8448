using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>A card that stands over a racer: the shape of its team, and the name of whoever leads it.</summary>
public sealed class ViewTeamPlayerIndicator : ViewBase
{
    private readonly int m_maxNameLength = 10;
    private readonly string m_abbreviationPostfix = "...";
    private readonly int m_orderOfNames;

    public Bindable<Sprite?> TeamShape { get; } = new();

    public Bindable<bool> IsNamed { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    protected override void OnSetup(ViewParameters? viewParams)
    {
        if (viewParams is ViewTeamPlayerIndicatorParameters { Character: { SessionPlayer: { } player } character })
        {
            TeamShape.Value = TeamColours.ShapeOf(player.TeamID);
            IsNamed.Value = character.IsDominant;
            if (IsNamed)
            {
                GetComponent<Canvas>()!.Order = m_orderOfNames;
            }
            PlayerName.Value = player.Name.Length > m_maxNameLength ? player.Name[..m_maxNameLength] + m_abbreviationPostfix : player.Name;
        }
    }
}
