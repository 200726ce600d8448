using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>
/// What the game tells about a driver: portrait on the colour of its way of driving, names, and with whom it goes together. Each card shows
/// what its template has room for.
/// </summary>
public class ViewCharacterDefinition : ViewBase<ViewCharacterDefinitionParameters>
{
    private readonly Image? m_mainImage;
    private readonly Image? m_raceIcon;
    private readonly Text? m_characterName;
    private readonly Text? m_profileName;
    private readonly ViewSynergyTeam? m_synergyTeamView;
    private readonly ViewCharacterOffset? m_offsetView;

    public Bindable<string> CharacterFullName { get; } = new("");

    public Bindable<string> CharacterDescription { get; } = new("");

    public Bindable<string> ProfileName { get; } = new("");

    public Bindable<string> ProfileDescription { get; } = new("");

    /// <summary>The sign of its way of driving.</summary>
    public Bindable<Sprite?> ProfileIcon { get; } = new();

    /// <summary>What such drivers do, in a film.</summary>
    public Bindable<VideoClip?> AbilityVideo { get; } = new();

    public Bindable<Colour> CharacterProfileMainColor { get; } = new();

    /// <summary>What lies behind the portrait, from top to bottom.</summary>
    public Bindable<Colour> HeaderGradientStart { get; } = new(Colour.White);

    public Bindable<Colour> HeaderGradientEnd { get; } = new(Colour.White);

    /// <summary>In the colour of the driver's way of driving.</summary>
    public Bindable<Sprite?> FrameSprite { get; } = new();

    /// <summary>How well the driver goes together with its team.</summary>
    public CharactersManager.SynergyLevel Synergy { get; private set; }

    public Bindable<bool> HasSynergy { get; } = new();

    /// <summary>Some of the team, or all of it, go together.</summary>
    public Bindable<bool> HasPartialSynergy { get; } = new();

    public Bindable<bool> HasFullSynergy { get; } = new();

    /// <summary>What opens the driver to a player who has not got it.</summary>
    public Bindable<string> LockedDescription { get; } = new("");

    /// <summary>The driver can be dressed as another one.</summary>
    public Bindable<bool> IsOrHasVariants { get; } = new();

    public Characters Character => ((ViewCharacterDefinitionParameters)ViewParameters!).Character;

    protected override void OnSetup(ViewCharacterDefinitionParameters parameters)
    {
        CharacterDefinition definition = CharacterDefinition.Get(parameters.Character)!;
        ShowPictures(definition);
        if (m_characterName != null)
        {
            m_characterName.Content = definition.Name;
        }
        if (m_profileName != null)
        {
            m_profileName.Content = definition.ProfileTypeName;
        }
        (CharacterFullName.Value, CharacterDescription.Value, ProfileName.Value) = (definition.FullName, definition.Description, definition.ProfileTypeName);
        CharacterProfileDefinition? profile = definition.ProfileDefinition;
        (AbilityVideo.Value, CharacterProfileMainColor.Value) = (profile?.AbilityVideo, profile?.ProfileMainColor ?? Colour.White);
        (HeaderGradientStart.Value, HeaderGradientEnd.Value) = (profile?.ProfileGradientColourStart ?? Colour.White, profile?.ProfileGradientColourEnd ?? Colour.White);
        // an older server knows no frames
        FrameSprite.Value = profile?.DefaultFrameImage.OrNull() ?? Engine.Resources.Load<Sprite>("card");
        ProfileIcon.Value = profile?.Icon;
        ProfileDescription.Value = StringTable.GetString(profile?.DescriptionStringID ?? 0);
        LockedDescription.Value = definition.LockedDescription;
        IsOrHasVariants.Value = definition.IsCharacterVariant || definition.HasVisibleVariants;
        ShowSynergy(parameters);
        if (m_synergyTeamView != null && definition.SynergyTeams.Select(SynergyTeamDefinition.Get).FirstOrDefault() is { } team)
        {
            m_synergyTeamView.Refresh(new ViewSynergyTeamParameters(definition, team));
        }
    }

    private void ShowPictures(CharacterDefinition definition)
    {
        if (m_mainImage != null)
        {
            m_mainImage.Sprite = DriverPortraits.Get(definition.CharacterID);
        }
        m_offsetView.OrNull()?.Refresh(new ViewTransformOffsetParameters<Characters>(definition.CharacterID));
        if (m_raceIcon != null)
        {
            m_raceIcon.Sprite = DriverPortraits.GetFace(definition.CharacterID);
        }
    }

    private void ShowSynergy(ViewCharacterDefinitionParameters parameters)
    {
        Synergy = parameters.SynergyLevel == CharactersManager.SynergyLevel.None && parameters.ShowSynergy
            ? CharactersManager.GetSynergyOf(parameters.Character, CharactersManager.Instance!.GetCharactersInActiveLoadout()) : parameters.SynergyLevel;
        HasSynergy.Value = Synergy != CharactersManager.SynergyLevel.None;
        HasPartialSynergy.Value = Synergy == CharactersManager.SynergyLevel.Partial;
        HasFullSynergy.Value = Synergy == CharactersManager.SynergyLevel.Full;
    }
}
