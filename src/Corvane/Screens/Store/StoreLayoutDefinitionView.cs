using Corvane.Backend;
using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>A shelf of the store: its name, how long it stays when an event has put it up, and its offers.</summary>
public sealed class StoreLayoutDefinitionView : Component
{
    private readonly Transform m_contentRoot = null!;
    private StoreLayout? m_shelf;
    private int m_shownSeconds;

    public Bindable<string> Header { get; } = new("");

    /// <summary>The marks of the rarity that all its power-ups have; null for other shelves.</summary>
    public Bindable<Sprite?> RarityIcon { get; } = new();

    public Bindable<bool> HasRarity { get; } = new();

    /// <summary>How long the offers stay; only those of an event go.</summary>
    public Bindable<string> TimeLeft { get; } = new("");

    public Bindable<bool> HasTimeLeft { get; } = new();

    public Transform ContentRoot => m_contentRoot;

    public void SetUp(StoreLayout shelf)
    {
        (m_shelf, m_shownSeconds) = (shelf, -1);
        Header.Value = shelf.LayoutDefinition.Header ?? "";
        Rarities[] rarities = [.. shelf.LayoutDefinition.Contents.Select(StoreBundleDefinition.Get).Select(offer => offer is { HasGlimletData: true } ? GlimletDefinition.Get(offer.Glimlet)?.Rarity ?? 0 : 0).Distinct()];
        RarityIcon.Value = rarities is [not 0 and var rarity] ? RarityDefinition.Get(rarity)?.FrameSprite : null;
        (HasRarity.Value, HasTimeLeft.Value) = (RarityIcon.Value != null, shelf.EventEnrolment?.End is not null);
        Update();
    }

    protected override void Update()
    {
        if (m_shelf?.EventEnrolment?.End is { } end && (int)Math.Max(0, (end - ServerTime.CurrentTime).TotalSeconds) is var seconds && seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            TimeLeft.Value = TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds));
        }
    }
}
