using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>A card that stands over a racer: the shape of its team, and the name of whoever leads it.</summary>
public sealed class ViewTeamPlayerIndicator : ViewBase
{
    private readonly Text m_nameText = null!;
    private readonly int m_maxNameLength = 10;
    private readonly string m_abbreviationPostfix = "...";
    private readonly SceneObject m_plate = null!;
    private readonly Image m_teamImage = null!;
    private readonly float m_shapeBesideName = -80;

    protected override void OnSetup(ViewParameters? viewParams)
    {
        if (viewParams is not ViewTeamPlayerIndicatorParameters { Character: { SessionPlayer: { } player } character })
        {
            return;
        }
        m_teamImage.Sprite = TeamColours.ShapeOf(player.TeamID);
        ((RectTransform)m_teamImage.Transform).AnchoredPosition = new Vector2(character.IsDominant ? m_shapeBesideName : 0, 0);
        m_plate.SetActive(character.IsDominant);
        m_nameText.Content = player.Name.Length > m_maxNameLength ? player.Name[..m_maxNameLength] + m_abbreviationPostfix : player.Name;
    }
}
