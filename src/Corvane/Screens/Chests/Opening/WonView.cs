using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Shows a driver or kart parts that the player has just won: alive in the kart, and what they are good at.</summary>
public sealed class WonView : Component
{
    private readonly ViewDriverPreview m_preview = null!;
    private readonly ViewCarPartsUnlock m_parts = null!;
    private readonly CarPartPodiumRotations m_podiumRotations = null!;

    /// <summary>Speed, power and technique.</summary>
    private readonly TuneUpCardView[] m_stats = [];

    /// <summary>What kind of thing is new.</summary>
    public Bindable<string> Heading { get; } = new("");

    public Bindable<string> WonName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    /// <summary>The parts of one kart and kind that are shown together: one for each place.</summary>
    public static IReadOnlyList<CarPart> TakeBatch(List<CarPart> parts)
    {
        CarPartDefinition first = CarPartDefinition.Get(parts[0])!;
        CarPart[] batch = [.. parts.Select(part => CarPartDefinition.Get(part)!).Where(part => part.Character == first.Character && part.CarPartCategory == first.CarPartCategory)
            .DistinctBy(part => part.CarPartType).Select(part => part.CarPart)];
        parts.RemoveAll(part => batch.Contains(part));
        return batch;
    }

    public void Show(Characters driver)
    {
        CharacterDefinition definition = CharacterDefinition.Get(driver)!;
        (Heading.Value, WonName.Value, Description.Value) = (StringTable.GetString("LABEL_NEW_DRIVER"), definition.Name, definition.Description);
        TuneUpCardView.ShowAll(m_stats, [new StatModifierCharacter(definition), new CarPartsStatModifier(Worn(driver))]);
        m_preview.Refresh(new ViewDriverPreviewParameters(driver));
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(definition.SwitchedInAudioClipENG, 0);
    }

    public void Show(IReadOnlyList<CarPart> parts)
    {
        CarPartDefinition first = CarPartDefinition.Get(parts[0])!;
        CharacterDefinition driver = CharacterDefinition.Get(first.Character)!;
        m_parts.Refresh(new ViewCarPartsUnlockParameters(first.Character, first.CarPartCategory, parts));
        (Heading.Value, WonName.Value, Description.Value) = (StringTable.GetString(parts.Count == 1 ? "LABEL_NEW_PART" : "LABEL_NEW_PARTS"), m_parts.Title, StringTable.GetString("LABEL_FITS_KART", driver.Name));
        Dictionary<CarPartType, CarPart> worn = Worn(first.Character), now = new(worn);
        foreach (CarPart part in parts)
        {
            now[CarPartDefinition.Get(part)!.CarPartType] = part;
        }
        for (int i = 0; i < m_stats.Length; i++)
        {
            m_stats[i].Refresh(new TuneUpCardViewParameters(TuneUpCardView.Kinds[i])
                .AddBaseStatModifier(new StatModifierCharacter(driver), includeInTotal: true)
                .AddBaseStatModifier(new CarPartsStatModifier(worn), includeInTotal: false)
                .AddBoostedStatModifier(new CarPartsStatModifier(now)));
        }
        m_preview.Refresh(new ViewDriverPreviewParameters(first.Character) { CarPartsOverride = now, HighlightPartsOnReady = parts });
        if (parts.Count == 1)
        {
            m_preview.SetRotation(m_podiumRotations.GetRotationForPart(first), instant: true);
        }
    }

    protected override void OnDisable() => m_preview.Shutdown();

    private static Dictionary<CarPartType, CarPart> Worn(Characters driver) => new(CarPartsManager.CompleteCarParts(driver, CharactersManager.GetCharacterState(driver).CarParts));
}
