using Corvane.Data;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The card of a driver: portrait on the colour of its way of driving, and name. It can be picked.</summary>
public sealed class ViewCharacterState : ViewBase
{
    private static readonly Dictionary<CharacterProfile, Colour> s_profileColours = new()
    {
        [CharacterProfile.Aggressive] = Colour.Parse("#FF8F7A"),
        [CharacterProfile.Balanced] = Colour.Parse("#8FD0F5"),
        [CharacterProfile.Competitive] = Colour.Parse("#FFC861"),
        [CharacterProfile.Defensive] = Colour.Parse("#A9DCA0"),
        [CharacterProfile.Supportive] = Colour.Parse("#D9B5FF"),
    };

    private readonly Image? m_profile;
    private readonly Image? m_mainImage;
    private readonly Image? m_raceIcon;
    private readonly Text? m_characterName;
    private readonly Text? m_profileName;
    private readonly SceneObject? m_selectedMark;

    public Characters Character => ((ViewCharacterDefinitionParameters)ViewParameters!).Character;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as the one that a choice is for.</summary>
    public void SetSelected(bool selected) => m_selectedMark.OrNull()?.SetActive(selected);

    protected override void OnSetup(ViewParameters? viewParams)
    {
        CharacterDefinition definition = CharacterDefinition.Get(Character)!;
        if (m_profile != null)
        {
            m_profile.Colour = s_profileColours[definition.CharacterProfile];
        }
        if (m_mainImage != null)
        {
            m_mainImage.Sprite = DriverPortraits.Get(Character);
        }
        if (m_raceIcon != null)
        {
            m_raceIcon.Sprite = DriverPortraits.GetFace(Character);
        }
        if (m_characterName != null)
        {
            m_characterName.Content = definition.Name;
        }
        if (m_profileName != null)
        {
            m_profileName.Content = definition.ProfileTypeName;
        }
    }
}
