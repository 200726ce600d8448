/*
 * Prepares one resource's record for display: texts go through the string table, colours are
 * converted and sprites fetched at each read, and whatever the record lacks falls back to a
 * default.
 */
using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.ResourceDefinition;

namespace Corvane.Data.Rewards;

/// <summary>Something that players collect and spend.</summary>
public sealed class ResourceDefinition(Record record) : DataDefinition<Tarvo.Enums.Resources, ResourceDefinition>
{
    public Tarvo.Enums.Resources Resource => record.Resource;

    /// <summary>
    /// Without a label this is 0, and Name then looks up string 0.
    /// </summary>
    public Strings NameStringID => record.Label?.Name ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    public string SubTitle => StringTable.GetString(record.Label?.SubTitle ?? 0);

    public Colour BackgroundGradientStart => record.GradientStart is null ? default : record.GradientStart.ToColour();

    public Colour BackgroundGradientEnd => record.GradientEnd is null ? default : record.GradientEnd.ToColour();

    /// <summary>
    /// Null when the record has no image, so callers must check.
    /// </summary>
    public Sprite? ThumbImageSprite => record.Image?.Icon.Asset<Sprite>();

    public Sprite? SecondaryImageSprite => record.Image?.SecondaryIcon.Asset<Sprite>();
}
