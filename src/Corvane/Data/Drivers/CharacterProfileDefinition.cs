using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>How a way of driving is shown.</summary>
public sealed class CharacterProfileDefinition(ClientDataApi.CharacterProfile record) : DataDefinition<CharacterProfile, CharacterProfileDefinition>
{
    public CharacterProfile ProfileID => record.Profile;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public Strings DescriptionStringID => record.Label?.Description ?? 0;

    public Strings HUDStringID => record.Label?.FullName ?? 0;

    /// <summary>The frames of a driver's card: as it is, in a dialog, at the highest level, ready for the next one, and selected.</summary>
    public Sprite? DefaultFrameImage => record.Image?.CardFrame.Asset<Sprite>();

    public Sprite? DialogFrameImage => record.Image?.SecondCardFrame.Asset<Sprite>();

    public Sprite? MaxedFrameImage => record.Image?.ThirdCardFrame.Asset<Sprite>();

    public Sprite? UpgradableFrameImage => record.Image?.FourthCardFrame.Asset<Sprite>();

    public Sprite? SelectedFrameImage => record.Image?.FifthCardFrame.Asset<Sprite>();

    /// <summary>The sign of such drivers. Older servers name only the film, which is called alike.</summary>
    public Sprite? Icon => (record.Image?.Icon ?? record.AbilityVideo).Asset<Sprite>();

    /// <summary>What such drivers do, in a film.</summary>
    public VideoClip? AbilityVideo => record.AbilityVideo.Asset<VideoClip>();

    public Colour ProfileMainColor { get; } = record.ProfileColour.ToColour();

    public Colour ProfileGradientColourStart { get; } = record.ProfileGradientColourStart.ToColour();

    public Colour ProfileGradientColourEnd { get; } = record.ProfileGradientColourEnd.ToColour();
}
