using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.ChestCategoryDefinition;

namespace Corvane.Data.Chests;

/// <summary>A kind of chest: how long it takes to open, what opens it at once, and how it looks.</summary>
public class ChestCategoryDefinition(Record record)
{
    public ChestCategory Category => record.ChestCategory;

    public int OpeningTimeSeconds => record.OpeningTimeSeconds;

    /// <summary>The bundle whose cost opens the chest at once.</summary>
    public StoreBundles ChestUnlockStoreBundleID => record.ChestUnlockStoreBundleId;

    public bool CanOpenWithAd => record.CanOpenWithAd;

    public bool CanDoubleWithAd => record.CanDoubleWithAd;

    /// <summary>The place among the chests of a tier.</summary>
    public int OrderInTier => record.OrderInTierDialog;

    /// <summary>The same in every tier.</summary>
    public bool TierInvariant => record.TierInvariant;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    /// <summary>The template that shows the chest.</summary>
    public string TemplateName => record.TemplateName ?? "";

    public Sprite? ChestClosedIcon => record.Image?.Icon.Asset<Sprite>();

    public Sprite? ChestOpenIcon => record.Image?.SecondaryIcon.Asset<Sprite>();
}
