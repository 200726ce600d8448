using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>
/// A driver as the player has made it: portrait on the colour of its way of driving, name, rank, and what it is good at. Each card shows
/// what its template has room for.
/// </summary>
public sealed class ViewCharacterState : ViewBase, IRosterCard<Characters>
{
    private static readonly GachaCardType[] s_stats = [GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique];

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

    private readonly ViewSynergyTeam? m_synergyTeamView;

    /// <summary>Speed, power and technique.</summary>
    private readonly TuneUpCardView[] m_tuneUpCardViews = [];

    public Bindable<string> CharacterFullName { get; } = new("");

    public Bindable<string> ProfileName { get; } = new("");

    public Bindable<string> ProfileDescription { get; } = new("");

    public Bindable<int> CharacterRank { get; } = new();

    public Bindable<bool> HasRank { get; } = new();

    /// <summary>The next rank only has to be taken.</summary>
    public Bindable<bool> CanRankUp { get; } = new();

    public Characters Character => ((ViewCharacterDefinitionParameters)ViewParameters!).Character;

    public Characters Item => Character;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as one of those that were chosen.</summary>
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
        ShowTexts(definition);
        ShowState(definition, CharactersManager.GetCharacterState(Character));
    }

    private void ShowTexts(CharacterDefinition definition)
    {
        CharacterFullName.Value = definition.FullName;
        ProfileName.Value = definition.ProfileTypeName;
        ProfileDescription.Value = StringTable.GetString(definition.ProfileDefinition?.DescriptionStringID ?? 0);
        if (m_synergyTeamView.OrNull() is { } synergy && definition.SynergyTeams.Select(SynergyTeamDefinition.Get).FirstOrDefault() is { } team)
        {
            synergy.Refresh(new ViewSynergyTeamParameters(definition, team));
        }
    }

    private void ShowState(CharacterDefinition definition, CharacterState state)
    {
        (CharacterRank.Value, HasRank.Value, CanRankUp.Value) = (state.Rank.Level, state.Rank.Level > 0, state.IsRankable);
        for (int i = 0; i < m_tuneUpCardViews.Length; i++)
        {
            m_tuneUpCardViews[i].Refresh(new TuneUpCardViewParameters(s_stats[i])
                .AddBaseStatModifier(new StatModifierCharacter(definition), includeInTotal: true)
                .AddBaseStatModifier(new CarPartsStatModifier(CarPartsManager.CompleteCarParts(Character, state.CarParts)), includeInTotal: true));
        }
    }
}
