using Corvane.Data;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows what the player's computer-driven team-mates are up to.</summary>
public sealed class AIRaceHUD : Component
{
    private readonly ViewAICharacter[] m_aiCharacterViews = [];

    protected override void Start()
    {
        if (CharacterLoader.Instance is { CharacterLoadingComplete: true })
        {
            Event_CharacterLoadingComplete();
        }
        else
        {
            QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
        }
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        int shown = 0;
        foreach (Character character in RaceCharactersManager.Instance!.Characters)
        {
            if (character.SessionPlayer is { IsFriendly: true, IsDominant: false } && shown < m_aiCharacterViews.Length)
            {
                m_aiCharacterViews[shown].SetActive(true);
                m_aiCharacterViews[shown++].Setup(new ViewAICharacterParams(character));
            }
        }
    }
}

/// <summary>Which racer a card shows.</summary>
public sealed class ViewAICharacterParams(Character character) : ViewParameters
{
    public Character Character { get; } = character;
}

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
