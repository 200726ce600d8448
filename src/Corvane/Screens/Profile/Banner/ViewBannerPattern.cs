using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Looks;
using Corvane.Data.Profile;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A pattern as it lies on a banner. Some have several tones, which take the colour of the frame, too, so that both go together.</summary>
public sealed class ViewBannerPattern : Component
{
    public Bindable<Sprite?> Lines { get; } = new();

    public Bindable<Colour> Ground { get; } = new(Colour.White);

    /// <summary>How the ground looks beyond its colour, if the pattern's colour says so.</summary>
    public Bindable<Material?> PatternMaterial { get; } = new();

    public Bindable<bool> HasTones { get; } = new();

    /// <summary>What of the ground has another tone.</summary>
    public Bindable<Sprite?> Tones { get; } = new();

    public Bindable<Colour> Tone { get; } = new(Colour.White);

    /// <param name="item">The pattern.</param>
    /// <param name="banner">Whose colours it has.</param>
    public void Show(ProfileItem item, ProfileLoadoutState banner)
    {
        ProfilePatternDefinition? pattern = ProfilePatternDefinition.Get(item);
        (Lines.Value, Tones.Value) = (pattern?.Content.Asset<Sprite>(), pattern?.Tones.Asset<Sprite>());
        HasTones.Value = Tones.Value != null;
        PatternMaterial.Value = ProfileColourDefinition.Get(banner.PatternColour)?.ColourAsset.Asset<ThemeAsset>().OrNull()?.Material;
        (Colour own, Colour frame) = (ProfileColourDefinition.ColourOf(banner.PatternColour), ProfileColourDefinition.ColourOf(banner.FrameColour));
        (Ground.Value, Tone.Value) = pattern is { InvertGradient: true } ? (frame, own) : (own, frame);
    }
}
