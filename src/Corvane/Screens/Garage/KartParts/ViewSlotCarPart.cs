using System.Globalization;
using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The card of a kart part: its picture, its rarity, what it is best for, and whether it is new.</summary>
public sealed class ViewSlotCarPart : ViewSlot
{
    private static readonly (GachaCardType Type, string Sign)[] s_stats =
        [(GachaCardType.CharacterSpeed, "stat_speed"), (GachaCardType.CharacterPower, "stat_power"), (GachaCardType.CharacterTechnique, "stat_technique")];

    private readonly ViewClientNotification? m_clientNotificationView;

    public Bindable<string> PartName { get; } = new("");

    /// <summary>The name with the part's place among the others.</summary>
    public Bindable<string> NameWithIndex { get; } = new("");

    public Bindable<bool> Unlocked { get; } = new();

    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Sprite?> RarityIcon { get; } = new();

    public Bindable<Colour> PanelColour { get; } = new();

    /// <summary>The colour of the name.</summary>
    public Bindable<Colour> TitleColour { get; } = new();

    /// <summary>What the part is best for, and how much it adds there; nothing for plain ones.</summary>
    public Bindable<bool> HasStat { get; } = new();

    public Bindable<Sprite?> StatIcon { get; } = new();

    public Bindable<string> StatText { get; } = new("");

    public CarPart Part => (CarPart)Identifier;

    public CarPartType Type { get; private set; }

    protected override void OnSetup(ViewSlotParameters parameters)
    {
        base.OnSetup(parameters);
        CarPartDefinition definition = CarPartDefinition.Get(Part)!;
        RarityDefinition? rarity = RarityDefinition.Get(definition.Rarity);
        (Type, PartName.Value, Unlocked.Value) = (definition.CarPartType, definition.Name, PracticeLoan.CanWear(((ViewSlotCarPartParameters)parameters).Driver, Part));
        NameWithIndex.Value = $"{definition.Name} <colour=#B7BCDA>({parameters.Index}/{parameters.Total})</>";
        TitleColour.Value = rarity?.TitleColor ?? Colour.Black;
        Icon.Value = ((ViewSlotCarPartParameters)parameters).Picture.OrNull() ?? definition.IconSprite;
        (RarityName.Value, RarityIcon.Value, PanelColour.Value) = (rarity?.Name ?? "", rarity?.FrameSprite, rarity?.PanelColor ?? Colour.White);
        (string sign, int gain) = s_stats.Select(stat => (stat.Sign, Sum(definition.GetDisplayedStatValues(stat.Type)))).MaxBy(stat => stat.Item2);
        HasStat.Value = gain > 0;
        (StatIcon.Value, StatText.Value) = (Engine.Resources.Load<Sprite>(sign), gain.ToString("+0", CultureInfo.CurrentCulture));
        m_clientNotificationView.OrNull()?.Refresh(new ViewClientNotificationParameters(ClientNotificationCategory.NewCarParts, (int)Part));
    }

    private static int Sum((int First, int Second) values) => values.First + values.Second;
}
