using Corvane.Race.Simulation;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>A racer's face on its way up to the finish line.</summary>
public sealed class VerticalProgressBar : Component
{
    private readonly Image m_characterImage = null!;

    public Character? TargetCharacter { get; private set; }

    public float LocalYPosition => Transform.LocalPosition.Y;

    public void SetTargetCharacter(Character? character)
    {
        TargetCharacter = character;
        SceneObject.SetActive(character != null);
        if (character.OrNull()?.SessionPlayer is { } player)
        {
            m_characterImage.Sprite = DriverPortraits.GetFace(player.CharacterId);
        }
    }
}
