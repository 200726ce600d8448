using Corvane.Data;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>The card of a computer-driven team-mate: who it is, and what it holds.</summary>
public sealed class ViewAICharacter : ViewBase
{
    private readonly Image m_characterImage = null!;
    private readonly Text m_nameField = null!;
    private readonly Image m_powerupImage = null!;
    private readonly SceneObject m_powerupIndicator = null!;
    private Character? m_character;

    protected override void OnSetup(ViewParameters? viewParams)
    {
        m_character = ((ViewAICharacterParams)viewParams!).Character;
        Characters driver = m_character.SessionPlayer!.CharacterId;
        m_characterImage.Sprite = DriverPortraits.GetFace(driver);
        m_nameField.Content = CharacterDefinition.Get(driver)!.Name;
        m_character.OnPowerupChanged += OnPowerupChanged;
        OnPowerupChanged(m_character.Params.GetPowerupType());
    }

    protected override void OnDestroy()
    {
        if (m_character.OrNull() is { } character)
        {
            character.OnPowerupChanged -= OnPowerupChanged;
        }
    }

    private void OnPowerupChanged(Glimlet powerup)
    {
        m_powerupIndicator.SetActive(powerup != 0);
        m_powerupImage.Sprite = GlimletManager.GetRaceSpriteFor(powerup);
    }
}
