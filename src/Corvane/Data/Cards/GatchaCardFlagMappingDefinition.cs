using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>Until when cards with a flag stay locked, and what the player reads until then.</summary>
public sealed class GatchaCardFlagMappingDefinition(ClientDataApi.GachaCardFlagMappingDefinition record) : DataDefinition<string, GatchaCardFlagMappingDefinition>
{
    public string Flag => record.Flag ?? "";

    /// <summary>The tier that unlocks them.</summary>
    public int Value => (int)record.Value;

    public Strings LockedNameStringID => record.Label?.LockedName ?? 0;

    public Strings LockedDescriptionStringID => record.Label?.LockedDescription ?? 0;

    public string LockedName => StringTable.GetString(LockedNameStringID);

    public string LockedDescription => StringTable.GetString(LockedDescriptionStringID, TierDefinition.Get((Tiers)Value)?.NameString ?? "");
}
