using System.Globalization;
using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The card of a kart part: its picture, its rarity, and what it is best for.</summary>
public sealed class ViewSlotCarPart : ViewBase<ViewSlotParameters>, IRosterCard<CarPart>
{
    private static readonly (GachaCardType Type, string Sign)[] s_stats =
        [(GachaCardType.CharacterSpeed, "stat_speed"), (GachaCardType.CharacterPower, "stat_power"), (GachaCardType.CharacterTechnique, "stat_technique")];

    private readonly SceneObject? m_selectedMark;

    public Bindable<string> PartName { get; } = new("");

    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Sprite?> RarityIcon { get; } = new();

    public Bindable<Colour> PanelColour { get; } = new();

    /// <summary>What the part is best for, and how much it adds there; nothing for plain ones.</summary>
    public Bindable<bool> HasStat { get; } = new();

    public Bindable<Sprite?> StatIcon { get; } = new();

    public Bindable<string> StatText { get; } = new("");

    public CarPart Item { get; private set; }

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the part that the kart wears in races.</summary>
    public void SetSelected(bool selected) => m_selectedMark.OrNull()?.SetActive(selected);

    protected override void OnSetup(ViewSlotParameters parameters)
    {
        Item = parameters.Part;
        CarPartDefinition definition = CarPartDefinition.Get(Item)!;
        RarityDefinition? rarity = RarityDefinition.Get(definition.Rarity);
        (PartName.Value, Icon.Value) = (definition.Name, parameters.Picture);
        (RarityName.Value, RarityIcon.Value, PanelColour.Value) = (rarity?.Name ?? "", rarity?.FrameSprite, rarity?.PanelColor ?? Colour.White);
        (string sign, int gain) = s_stats.Select(stat => (stat.Sign, Sum(definition.GetDisplayedStatValues(stat.Type)))).MaxBy(stat => stat.Item2);
        HasStat.Value = gain > 0;
        (StatIcon.Value, StatText.Value) = (Engine.Resources.Load<Sprite>(sign), gain.ToString("+0", CultureInfo.CurrentCulture));
    }

    private static int Sum((int First, int Second) values) => values.First + values.Second;
}
